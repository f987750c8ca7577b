#include "dialogs/text/SpellCheckDlg.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>

#include "controls/FormDialog.h"
#include "platform/Settings.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/WordMark.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"
#include "view/tools/TextTool.h"

namespace {

// The sentence around the word, with the word in bold.
QString Shown(const SpellingPlace& place) {
  constexpr qsizetype kAround = 60;
  const qsizetype from = std::max<qsizetype>(0, place.start - kAround);
  const qsizetype end = place.start + place.length;
  return QStringLiteral("%1<b>%2</b>%3")
      .arg(place.context.mid(from, place.start - from).toHtmlEscaped(), place.word.toHtmlEscaped(),
           place.context.mid(end, kAround).toHtmlEscaped());
}

}  // namespace

CSpellCheckDlg::CSpellCheckDlg(Workspace& workspace, std::unique_ptr<Speller> speller)
    : QDialog(workspace.Window()),
      m_workspace(workspace),
      m_speller(std::move(speller)),
      m_walk(workspace.Document(),
             [this](const QString& word) { return m_ignored.contains(word) || m_speller->IsRight(word); }),
      m_firstSelected(workspace.ActivePage().Selected()),
      m_context(new QLabel),
      m_word(new QLineEdit),
      m_suggestions(new QListWidget),
      m_close(new QPushButton(tr("Close"))) {
  setWindowTitle(tr("Spell Checker"));
  m_context->setWordWrap(true);
  // The toolkit takes a text for plain when its first line has no tag.
  m_context->setTextFormat(Qt::RichText);
  m_context->setMinimumSize(340, 48);
  m_word->setObjectName(QStringLiteral("1801"));
  m_word->setAccessibleName(tr("Result:"));
  auto* layout = new QGridLayout(this);
  layout->addWidget(m_context, 0, 0, 1, 2);
  layout->addWidget(new QLabel(tr("Result:")), 1, 0);
  layout->addWidget(m_word, 2, 0);
  layout->addWidget(m_suggestions, 3, 0, 7, 1);
  // After a click on what can be done with a word, the next one is typed into the marked field.
  m_suggestions->setFocusPolicy(Qt::TabFocus);
  const auto add = [&](const QString& text, auto run) {
    auto* button = new QPushButton(text);
    button->setFocusPolicy(Qt::TabFocus);
    connect(button, &QPushButton::clicked, this, [=, this] { m_workspace.Try(run); });
    layout->addWidget(button, 2 + static_cast<int>(m_buttons.size()), 1);
    m_buttons.push_back(button);
  };
  add(tr("Change"), [this] { Change(false); });
  add(tr("Change All"), [this] { Change(true); });
  add(tr("Ignore"), [this] { Ignore(false); });
  add(tr("Ignore All"), [this] { Ignore(true); });
  add(tr("Add"), [this] { Learn(); });
  m_buttons.back()->setToolTip(tr("Add the word to your own dictionary"));
  auto* options = new QPushButton(tr("Option"));
  options->setObjectName(QStringLiteral("1800"));
  options->setMenu(MakeOptions());
  layout->addWidget(options, 7, 1);
  auto* dictionary = new QPushButton(tr("Dictionary"));
  dictionary->setObjectName(QStringLiteral("1802"));
  connect(dictionary, &QPushButton::clicked, this, &CSpellCheckDlg::EditOwnWords);
  layout->addWidget(dictionary, 8, 1);
  connect(m_close, &QPushButton::clicked, this, &QDialog::accept);
  layout->addWidget(m_close, 9, 1);
  m_buttons.front()->setDefault(true);
  connect(m_suggestions, &QListWidget::currentTextChanged, m_word, &QLineEdit::setText);
  connect(m_suggestions, &QListWidget::itemDoubleClicked, this,
          [this] { m_workspace.Try([this] { Change(false); }); });
  ShowNext();
}

QMenu* CSpellCheckDlg::MakeOptions() {
  auto* menu = new QMenu(this);
  const auto add = [&](const QString& text, const QString& key, bool SpellingRules::*rule) {
    m_walk.m_rules.*rule = UserConfiguration().value(key, m_walk.m_rules.*rule).toBool();
    QAction* action = menu->addAction(text);
    action->setCheckable(true);
    action->setChecked(m_walk.m_rules.*rule);
    connect(action, &QAction::toggled, this, [this, key, rule](bool isOn) {
      m_walk.m_rules.*rule = isOn;
      ChangeConfiguration([&](QSettings& file) { file.setValue(key, isOn); });
    });
  };
  add(tr("Skip words in capitals"), QStringLiteral("Spelling/SkipCapitals"), &SpellingRules::skipsCapitals);
  add(tr("Skip words with digits"), QStringLiteral("Spelling/SkipDigits"), &SpellingRules::skipsDigits);
  add(tr("Skip addresses"), QStringLiteral("Spelling/SkipAddresses"), &SpellingRules::skipsAddresses);
  return menu;
}

void CSpellCheckDlg::EditOwnWords() {
  struct Words {
    QString lines;
  };
  using F = Fields<Words>;
  // The next one is typed in a line of its own, above them.
  Words own{u'\n' + Speller::OwnWords().join(u'\n')};
  const std::vector<Field<Words>> fields{F::Heading("Your own words, one a line:"),
                                         F::Lines<&Words::lines>(1133, "", 12)};
  if (EditInDialog(this, tr("Dictionary"), fields, own))
    m_speller->SetOwnWords(own.lines.split(u'\n', Qt::SkipEmptyParts));
}

void CSpellCheckDlg::ShowFor(Workspace& workspace) {
  const auto speller = std::make_shared<std::unique_ptr<Speller>>();
  const auto read = [speller](Progress&) {
    *speller = std::make_unique<Speller>();
    return QString();
  };
  const auto show = [speller, &workspace](const QString& reason) {
    if (!reason.isEmpty()) return workspace.Tell(reason);
    const CInplaceEditor* editor = CInplaceEditor::Current();
    const ObjectId written = editor ? editor->Typed().Object() : ObjectId();
    const TextId text = editor ? editor->Typed().Text() : TextId();
    CSpellCheckDlg(workspace, std::move(*speller)).exec();
    EditMarkedWords(workspace.View());
    // A look at other pages ends the writing.
    if (!written.isEmpty() && !CInplaceEditor::Current()) EditText(workspace.View(), written, text);
  };
  WorkBeside(workspace, tr("Spell Checker"), read, show);
}

void CSpellCheckDlg::showEvent(QShowEvent* event) {
  QDialog::showEvent(event);
  MoveOffMarkedWords(m_workspace.View(), *this);
}

// The field leaves the arrows to the list, also after a click there.
void CSpellCheckDlg::keyPressEvent(QKeyEvent* event) {
  const int way = event->key() == Qt::Key_Down ? 1 : event->key() == Qt::Key_Up ? -1 : 0;
  if (way == 0) return QDialog::keyPressEvent(event);
  const int row = m_suggestions->currentRow() + way;
  if (m_suggestions->item(row)) m_suggestions->setCurrentRow(row);
}

void CSpellCheckDlg::ShowNext() {
  const std::optional<SpellingPlace> place = m_walk.Next();
  m_suggestions->clear();
  m_word->clear();
  for (QPushButton* button : m_buttons) button->setEnabled(place.has_value());
  if (!place) {
    // The last one was dealt with. Who was writing goes on there.
    MarkWords(m_workspace.View(), {});
    m_workspace.ActivePage().Select(m_firstSelected);
    QString message = m_speller->HasDictionary() ? tr("No more misspelled words in the document.")
                                                 : tr("No dictionary is installed.");
    if (m_walk.OutOfReach() > 0)
      message += tr("<br>Locked or hidden, and left as they are: %n word(s)", "", m_walk.OutOfReach());
    m_context->setText(message);
    // Return closes now.
    m_close->setDefault(true);
    m_close->setFocus();
    return;
  }
  m_place = *place;
  m_workspace.ActivePage().Select(m_place.object);
  MarkWords(m_workspace.View(), m_place);
  if (isVisible()) MoveOffMarkedWords(m_workspace.View(), *this);
  m_context->setText(Shown(m_place));
  m_suggestions->addItems(m_speller->Suggestions(m_place.word));
  if (m_suggestions->count() > 0)
    m_suggestions->setCurrentRow(0);
  else
    m_word->setText(m_place.word);
  // Another word can be typed at once.
  m_word->selectAll();
}

void CSpellCheckDlg::Change(bool all) {
  const QString word = m_word->text();
  if (!(all ? m_walk.ReplaceAll(word) : m_walk.Replace(word)))
    m_workspace.Tell(tr("The text would become too long to be stored and was left as it is."));
  ShowNext();
}

void CSpellCheckDlg::Ignore(bool always) {
  if (always) m_ignored.insert(m_place.word);
  ShowNext();
}

void CSpellCheckDlg::Learn() {
  m_speller->Learn(m_place.word);
  ShowNext();
}
