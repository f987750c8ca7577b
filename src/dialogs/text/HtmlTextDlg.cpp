#include "dialogs/text/HtmlTextDlg.h"

#include <span>

#include <QDialogButtonBox>
#include <QFile>
#include <QFileDialog>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QMimeData>
#include <QPushButton>
#include <QTextDocumentFragment>
#include <QToolBar>

#include "controls/Icons.h"
#include "controls/InsertSymbolDlg.h"
#include "controls/KeptColours.h"
#include "controls/Messages.h"
#include "dialogs/text/TextDialogs.h"
#include "interchange/CopiedWords.h"
#include "interchange/OutsidePaste.h"
#include "platform/TextDecoding.h"
#include "platform/TextLines.h"

namespace {

struct SymbolRow {
  int id;
  char16_t sign;
};
constexpr SymbolRow kSymbols[] = {{1004, u'©'}, {1135, u'‰'}, {1005, u'※'}, {1006, u'℃'}, {1007, u'§'}};

// A button that is down while the letters at the caret have what it gives.
struct FormatRow {
  int id;
  const char* text;
  const char* icon;
  Qt::Key key;  // with Ctrl; none where 0
  bool (*has)(const QTextCharFormat& format);
  void (*give)(QTextCharFormat& format, bool isOn);
};
template <QTextCharFormat::VerticalAlignment place>
bool HasPlace(const QTextCharFormat& format) {
  return format.verticalAlignment() == place;
}
template <QTextCharFormat::VerticalAlignment place>
void GivePlace(QTextCharFormat& format, bool isOn) {
  format.setVerticalAlignment(isOn ? place : QTextCharFormat::AlignNormal);
}
constexpr FormatRow kLetters[] = {
    {32940, "Bold", "format-text-bold", Qt::Key_B,
     [](const QTextCharFormat& format) { return format.fontWeight() >= QFont::DemiBold; },
     [](QTextCharFormat& format, bool isOn) { format.setFontWeight(isOn ? QFont::Bold : QFont::Normal); }},
    {32941, "Italic", "format-text-italic", Qt::Key_I,
     [](const QTextCharFormat& format) { return format.fontItalic(); },
     [](QTextCharFormat& format, bool isOn) { format.setFontItalic(isOn); }},
    {32942, "Underline", "format-text-underline", Qt::Key_U,
     [](const QTextCharFormat& format) { return format.fontUnderline(); },
     [](QTextCharFormat& format, bool isOn) { format.setFontUnderline(isOn); }},
};
constexpr FormatRow kPlaces[] = {
    {33039, "Superscript", "format-text-superscript", Qt::Key(0), HasPlace<QTextCharFormat::AlignSuperScript>,
     GivePlace<QTextCharFormat::AlignSuperScript>},
    {32946, "Subscript", "format-text-subscript", Qt::Key(0), HasPlace<QTextCharFormat::AlignSubScript>,
     GivePlace<QTextCharFormat::AlignSubScript>},
};

void AddFormats(QToolBar& bar, QTextEdit& text, std::span<const FormatRow> rows) {
  for (const FormatRow& row : rows) {
    QAction* action = bar.addAction(ThemeIcon(row.icon), QObject::tr(row.text));
    action->setObjectName(QString::number(row.id));
    action->setCheckable(true);
    if (row.key != 0) action->setShortcut(QKeyCombination(Qt::CTRL, row.key));
    QObject::connect(action, &QAction::triggered, &text, [&text, row](bool isOn) {
      QTextCharFormat format;
      row.give(format, isOn);
      text.mergeCurrentCharFormat(format);
    });
    // Beside a link it has changed again meanwhile.
    QObject::connect(&text, &QTextEdit::currentCharFormatChanged, action,
                     [&text, action, row] { action->setChecked(row.has(text.currentCharFormat())); });
  }
}

// Takes of a web page what the frame will show, and gives texts on the page what it shows itself.
class MarkupEdit final : public QTextEdit {
public:
  MarkupEdit() {
    connect(document(), &QTextDocument::contentsChange, this, &MarkupEdit::FollowWriting);
    connect(this, &QTextEdit::cursorPositionChanged, this, &MarkupEdit::LeaveLink);
    // End at the end moves nothing, but takes the letter before it anew.
    connect(this, &QTextEdit::currentCharFormatChanged, this, &MarkupEdit::LeaveLink);
  }

protected:
  void keyPressEvent(QKeyEvent* event) override {
    // A link that is written anew ends before the next word.
    if (const QString typed = event->text(); !typed.isEmpty() && typed.trimmed().isEmpty()) {
      m_written = -1;
      LeaveLink();
    }
    QTextEdit::keyPressEvent(event);
  }
  QMimeData* createMimeDataFromSelection() const override {
    QTextDocument copy;
    QTextCursor(&copy).insertFragment(textCursor().selection());
    const auto words = std::make_shared<CTextObject>();
    words->m_faceName = document()->defaultFont().family();
    words->m_fontSize = Letters();
    words->m_rect.right = viewport()->width();
    words->SetMarkup(WriteMarkup(RunsOf(copy)));
    auto* copied = new QMimeData;
    PutWords(*copied, words);
    return copied;
  }
  void insertFromMimeData(const QMimeData* source) override {
    const OutsideText text = TextFromOutside(*source);
    // When whoever gives it no longer waits.
    if (const QString loss = text.Loss(); !loss.isEmpty())
      QMetaObject::invokeMethod(
          this, [this, loss] { ShowMessage(this, window()->windowTitle(), loss); }, Qt::QueuedConnection);
    std::vector<MarkupRun> words = text.Words();
    KeepSizes(words, *source, Letters());
    // Words without a look take that of their neighbours.
    if (words.size() == 1 && words[0].look == MarkupLook()) return insertPlainText(words[0].text);
    InsertMarkup(textCursor(), words);
    ensureCursorVisible();
  }

private:
  // How large those of the frame are.
  float Letters() const { return static_cast<float>(document()->defaultFont().pixelSize()); }

  void FollowWriting(int at, int removed, int added) {
    const bool isCorrected = removed > 0 && added == 0 && at < m_behindLink;
    const bool isLetter = added == 1 && document()->characterAt(at) != QChar::ParagraphSeparator;
    m_written = isCorrected || isLetter ? at + added : -1;
  }

  // As on the page, only what is typed within a link belongs to it, or in place of its letters.
  void LeaveLink() {
    QTextCursor next = textCursor();
    QTextCursor letter(document());
    letter.setPosition(next.position());
    m_behindLink = letter.charFormat().isAnchor() ? next.position() : -1;
    if (next.position() == m_written) return;
    m_written = -1;
    QTextCharFormat format = next.charFormat();
    if (next.hasSelection() || !format.isAnchor()) return;
    const bool isBetween = !next.atBlockStart() && !next.atBlockEnd();
    next.movePosition(QTextCursor::NextCharacter);
    if (isBetween && next.charFormat().anchorHref() == format.anchorHref()) return;
    for (const int property : {QTextFormat::IsAnchor, QTextFormat::AnchorHref, QTextFormat::ForegroundBrush,
                               QTextFormat::TextUnderlineStyle})
      format.clearProperty(property);
    setCurrentCharFormat(format);
  }

  // Where the next letter looks like the last one, and the caret while it stands behind a link's letter.
  int m_written = -1, m_behindLink = -1;
};

}  // namespace

CHTMLTextDlg::CHTMLTextDlg(QWidget* parent, const QFont& font, const QColor& color, const QString& markup)
    : QDialog(parent), m_text(new MarkupEdit), m_color(color) {
  setWindowTitle(tr("HTML Text Editor"));
  resize(560, 420);
  m_text->setObjectName(QStringLiteral("1828"));
  m_text->document()->setDefaultFont(font);
  m_text->setTabStopDistance(kTabStop * font.pixelSize());
  connect(m_text, &QTextEdit::textChanged, this, &CHTMLTextDlg::ChooseGround);
  ShowMarkup(*m_text->document(), ReadMarkup(markup, FindBody(markup)));
  m_text->document()->clearUndoRedoStacks();
  ChooseGround();

  auto* bar = new QToolBar;
  bar->setIconSize({16, 16});
  AddFormats(*bar, *m_text, kLetters);
  bar->addAction(ThemeIcon("format-text-color"), tr("Font Color"), this, &CHTMLTextDlg::OnFontColor);
  bar->addAction(ThemeIcon("gtk-select-font"), tr("Font"), this, &CHTMLTextDlg::OnFont);
  bar->addAction(ThemeIcon("edit-copy"), tr("Copy"), m_text, &QTextEdit::copy);
  bar->addAction(ThemeIcon("edit-paste"), tr("Paste"), m_text, &QTextEdit::paste);
  bar->addAction(ThemeIcon("edit-cut"), tr("Cut"), m_text, &QTextEdit::cut);
  AddFormats(*bar, *m_text, kPlaces);
  bar->addSeparator();
  bar->addAction(ThemeIcon("edit-clear-all"), tr("Clear Format"), this, [this] {
    m_text->selectAll();
    m_text->setCurrentCharFormat({});
  });
  bar->addAction(ThemeIcon("document-open"), tr("Open"), this, &CHTMLTextDlg::OnOpenTextFile);

  auto* symbols = new QHBoxLayout;
  symbols->addWidget(new QLabel(tr("Symbols:")));
  for (const SymbolRow& row : kSymbols) {
    auto* button = new QPushButton(QString(QChar(row.sign)));
    button->setObjectName(QString::number(row.id));
    button->setFixedWidth(32);
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, m_text, [this, row] { m_text->insertPlainText(QChar(row.sign)); });
    symbols->addWidget(button);
  }
  auto* more = new QPushButton(tr("More..."));
  more->setObjectName(QStringLiteral("1008"));
  more->setAutoDefault(false);
  connect(more, &QPushButton::clicked, this,
          [this] { m_text->insertPlainText(CInsertSymbolDlg::Choose(this)); });
  symbols->addWidget(more);
  symbols->addStretch();

  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, [this] { done(Rejected); });
  auto* layout = new QVBoxLayout(this);
  layout->addWidget(bar);
  layout->addWidget(m_text);
  layout->addLayout(symbols);
  layout->addWidget(new QLabel(tr("HTML format supports only text, neither CSS nor images.")));
  layout->addWidget(buttons);
  m_text->setFocus();
  m_before = Words();
}

QString CHTMLTextDlg::Words() const { return WriteMarkup(RunsOf(*m_text->document())); }

void CHTMLTextDlg::reject() {
  if (Words() == m_before ||
      Ask(this, windowTitle(), tr("Throw away what you typed?"), QMessageBox::No) == QMessageBox::Yes)
    QDialog::reject();
}

void CHTMLTextDlg::ChooseGround() {
  constexpr int kLight = 160;
  const std::vector<MarkupRun> runs = RunsOf(*m_text->document());
  const auto isLight = [this](const MarkupRun& run) {
    return qGray((run.look.color.isEmpty() ? m_color : QColor(run.look.color)).rgb()) > kLight;
  };
  const bool hasLight = runs.empty() ? isLight({}) : std::ranges::any_of(runs, isLight);
  QPalette palette = m_text->palette();
  palette.setColor(QPalette::Text, m_color);
  // Black letters can be read on either.
  palette.setColor(QPalette::Base, hasLight ? QColor(112, 112, 112) : QColor(Qt::white));
  if (palette != m_text->palette()) m_text->setPalette(palette);
}

void CHTMLTextDlg::OnFont() {
  QString face = m_text->currentCharFormat().fontFamilies().toStringList().value(0);
  if (!ChooseFontFace(this, face)) return;
  QTextCharFormat format;
  format.setFontFamilies({face});
  m_text->mergeCurrentCharFormat(format);
}

void CHTMLTextDlg::OnFontColor() {
  const QColor color = AskForColour(m_text->textColor(), this);
  if (color.isValid()) m_text->setTextColor(color);
}

void CHTMLTextDlg::OnOpenTextFile() {
  const QString path = QFileDialog::getOpenFileName(this, {}, {}, tr("TEXT files (*.txt);;All Files (*.*)"));
  if (path.isEmpty()) return;
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) {
    ShowMessage(this, windowTitle(), tr("%1 can't be read: %2").arg(path, file.errorString()));
    return;
  }
  constexpr qint64 kMostRead = 1'000'000;
  const QString source = DecodeWords(file.read(kMostRead));
  OutsideText text;
  text.parts.push_back({Qt::mightBeRichText(source) ? ReadHtml(source) : std::vector{MarkupRun{source}}});
  const std::vector<MarkupRun> words = text.Words();
  if (WordsOf(words).isEmpty())
    return ShowMessage(this, windowTitle(),
                       tr("%1 can't be read: %2").arg(path, tr("it shows nothing that a page can hold.")));
  ShowMarkup(*m_text->document(), words);
  if (const QString loss = text.Loss(); !loss.isEmpty()) ShowMessage(this, windowTitle(), loss);
}

bool CHTMLTextDlg::Edit(QWidget* parent, const QFont& font, const QColor& color, QString& markup) {
  CHTMLTextDlg dialog(parent, font, color, markup);
  if (dialog.exec() != Accepted) return false;
  // What nobody changed stays as it is written.
  if (dialog.Words() != dialog.m_before) markup = dialog.Words();
  return true;
}
