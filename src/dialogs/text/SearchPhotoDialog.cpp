#include "dialogs/text/SearchPhotoDialog.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QPushButton>
#include <QShortcut>
#include <QVBoxLayout>

#include "document/editing/TextEditing.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/WordMark.h"
#include "view/Workspace.h"

namespace {

constexpr int kFindText = 1018;

// Lists what was looked for before.
FieldEditor FindBox(const FormField&, const FieldChanged& changed) {
  auto* box = new QComboBox;
  box->setEditable(true);
  // It would put an earlier search in place of what is typed.
  box->setCompleter(nullptr);
  box->setInsertPolicy(QComboBox::NoInsert);
  box->setDuplicatesEnabled(true);
  box->setMinimumContentsLength(24);
  QObject::connect(box, &QComboBox::editTextChanged, box, [changed] { changed(FieldChange::Given); });
  return {box, [box] { return box->currentText(); },
          [box](const QVariant& value) {
            // Down then begins with the first of the list.
            if (value.toString().isEmpty()) box->setCurrentIndex(-1);
            if (value.toString() != box->currentText()) box->setEditText(value.toString());
          }};
}

Form<FindSettings>* MakeForm() {
  using F = Fields<FindSettings>;
  using S = FindSettings;
  return new Form<FindSettings>({
      F::Own<&S::find>(kFindText, "Find What:", FindBox),
      F::Check<&S::replaces>(1390, "Replace"),
      F::Text<&S::replace>(1133, "Replace with:").When<&S::replaces>(),
      F::Check<&S::matchCase>(1136, "Match Case"),
      F::Check<&S::matchWholeWord>(1392, "Match Whole Word"),
      F::Radio<&S::inAllPages>("", 2, {{"In Current Page", false, 1111}, {"In All Pages", true, 1112}}),
  });
}

TextPlace PlaceOfWriting() {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  return editor ? editor->MarkedPlace() : TextPlace();
}

}  // namespace

CSearchPhotoDialog::CSearchPhotoDialog(Workspace& workspace)
    : QDialog(workspace.Window()),
      m_workspace(workspace),
      m_form(MakeForm()),
      m_search(workspace.Document()) {
  setWindowTitle(tr("Find and Replace Dialog"));
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  QPushButton* next = buttons->addButton(tr("Find Next"), QDialogButtonBox::ActionRole);
  next->setObjectName(QStringLiteral("553"));
  // As on the page.
  connect(new QShortcut(Qt::Key_F3, this), &QShortcut::activated, next, &QPushButton::click);
  buttons->button(QDialogButtonBox::Ok)->setObjectName(QStringLiteral("1"));
  connect(buttons, &QDialogButtonBox::accepted, this,
          [this] { m_workspace.Try([this] { OnFindReplace(); }); });
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  connect(next, &QPushButton::clicked, this, [this] { m_workspace.Try([this] { OnFindNext(); }); });
  connect(this, &QDialog::rejected, this,
          [this] { m_workspace.Try([this] { EditMarkedWords(m_workspace.View()); }); });
  connect(m_form, &FormWidget::Changed, this, &CSearchPhotoDialog::ChooseDefault);
  auto* layout = new QVBoxLayout(this);
  layout->addWidget(m_form);
  layout->addWidget(buttons);
}

// Enter is pressed again for the next match. In the text, where OK leaves the keyboard, it takes the word.
void CSearchPhotoDialog::ChooseDefault() {
  const char* id = m_form->GetValues().replaces ? "1" : "553";
  findChild<QPushButton*>(QLatin1String(id))->setDefault(true);
}

void CSearchPhotoDialog::ShowFor(Workspace& workspace) {
  auto* dialog = workspace.Window()->findChild<CSearchPhotoDialog*>();
  if (!dialog) dialog = new CSearchPhotoDialog(workspace);
  dialog->m_form->SetValues({});
  dialog->ChooseDefault();
  dialog->m_wanted.clear();
  dialog->m_form->FocusFirst();
  dialog->show();
  dialog->activateWindow();
}

void CSearchPhotoDialog::FindNext(Workspace& workspace) {
  auto* dialog = workspace.Window()->findChild<CSearchPhotoDialog*>();
  if (!dialog || dialog->TakeSettings().find.isEmpty()) return ShowFor(workspace);
  dialog->OnFindNext();
}

FindSettings CSearchPhotoDialog::TakeSettings() const {
  FindSettings settings = m_form->GetValues();
  // Blanks round a word that is replaced are meant: " in " isn't in "Berlin".
  if (!settings.replaces) settings.find = settings.find.trimmed();
  return settings;
}

void CSearchPhotoDialog::OnFindReplace() {
  const FindSettings settings = TakeSettings();
  accept();
  if (settings.find.isEmpty()) return;
  if (settings.replaces)
    ShowReplaced(m_search.ReplaceAll(settings));
  else if (const std::optional<TextPlace> found = m_search.Find(settings))
    Show(*found);
  else
    m_workspace.ShowStatus(tr("\"%1\" is not in the text").arg(settings.find));
  Remember(settings);
}

void CSearchPhotoDialog::OnFindNext() {
  const FindSettings settings = TakeSettings();
  if (settings.find.isEmpty()) return;
  // Another word may stand before the last match, which may have become longer or shorter meanwhile.
  const TextPlace written = PlaceOfWriting();
  if (settings.find != m_wanted)
    m_search.GoOnBehind({});
  else if (written != m_written && !written.object.isEmpty())
    m_search.GoOnBehind(written);
  if (const std::optional<TextPlace> found = m_search.FindNext(settings))
    Show(*found);
  else
    m_workspace.Tell(tr("Tavorin has reached the end of the document"));
  Remember(settings);
}

void CSearchPhotoDialog::Remember(const FindSettings& settings) {
  auto* earlier = static_cast<QComboBox*>(m_form->Find(kFindText));
  if (earlier->findText(settings.find, Qt::MatchExactly | Qt::MatchCaseSensitive) < 0)
    earlier->addItem(settings.find);
  m_wanted = settings.find;
  m_written = PlaceOfWriting();
}

void CSearchPhotoDialog::Show(const TextPlace& found) {
  MarkWords(m_workspace.View(), found);
  if (isVisible())
    MoveOffMarkedWords(m_workspace.View(), *this);
  else
    EditMarkedWords(m_workspace.View());
}

void CSearchPhotoDialog::ShowReplaced(const FindInDocument::Replaced& replaced) {
  QStringList left;
  if (replaced.longTexts > 0)
    left += tr("%n text(s) would become too long and were left as they are.", "", replaced.longTexts);
  if (replaced.outOfReach > 0)
    left += tr("Locked or hidden, so not replaced: %n place(s)", "", replaced.outOfReach);
  if (!left.isEmpty()) m_workspace.Tell(left.join(u'\n'));
  m_workspace.ShowStatus(replaced.places == 0 ? tr("Nothing was replaced")
                                              : tr("Replaced in %n place(s)", "", replaced.places));
}
