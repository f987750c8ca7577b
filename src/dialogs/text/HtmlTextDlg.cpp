#include "dialogs/text/HtmlTextDlg.h"

#include <QColorDialog>
#include <QDialogButtonBox>
#include <QFile>
#include <QFileDialog>
#include <QHBoxLayout>
#include <QLabel>
#include <QMessageBox>
#include <QPushButton>
#include <QToolBar>

#include "controls/Icons.h"
#include "controls/InsertSymbolDlg.h"
#include "dialogs/text/HtmlMarkup.h"
#include "dialogs/text/TextDialogs.h"
#include "objects/text/TextObject.h"

namespace {

struct SymbolRow {
  int id;
  char16_t sign;
};
constexpr SymbolRow kSymbols[] = {{1004, u'©'}, {1135, u'‰'}, {1005, u'※'}, {1006, u'℃'}, {1007, u'§'}};

void ToggleBold(QTextCharFormat& format) {
  format.setFontWeight(format.fontWeight() >= QFont::DemiBold ? QFont::Normal : QFont::Bold);
}
void ToggleItalic(QTextCharFormat& format) { format.setFontItalic(!format.fontItalic()); }
void ToggleUnderline(QTextCharFormat& format) { format.setFontUnderline(!format.fontUnderline()); }
template <QTextCharFormat::VerticalAlignment place>
void ToggleScript(QTextCharFormat& format) {
  format.setVerticalAlignment(format.verticalAlignment() == place ? QTextCharFormat::AlignNormal : place);
}

}  // namespace

void CHTMLTextDlg::AddFormat(QToolBar& bar, int id, const char* text, const char* icon,
                             void (*change)(QTextCharFormat&)) {
  QAction* action = bar.addAction(ThemeIcon(icon), tr(text), this, [this, change] {
    QTextCharFormat format = m_text->currentCharFormat();
    change(format);
    m_text->setCurrentCharFormat(format);
  });
  action->setObjectName(QString::number(id));
}

CHTMLTextDlg::CHTMLTextDlg(QWidget* parent, const QFont& font, const QColor& color, const QString& markup)
    : QDialog(parent), m_text(new QTextEdit) {
  setWindowTitle(tr("HTMLText Editor"));
  resize(560, 420);
  m_text->setObjectName(QStringLiteral("1828"));
  m_text->document()->setDefaultFont(font);
  QPalette palette = m_text->palette();
  palette.setColor(QPalette::Text, color);
  m_text->setPalette(palette);
  ReadMarkup(*m_text->document(), markup);

  auto* bar = new QToolBar;
  bar->setIconSize({16, 16});
  AddFormat(*bar, 32940, "Bold", "format-text-bold", ToggleBold);
  AddFormat(*bar, 32941, "Italic", "format-text-italic", ToggleItalic);
  AddFormat(*bar, 32942, "Underline", "format-text-underline", ToggleUnderline);
  bar->addAction(ThemeIcon("format-text-color"), tr("Font Color"), this, &CHTMLTextDlg::OnFontColor);
  bar->addAction(ThemeIcon("gtk-select-font"), tr("Font"), this, &CHTMLTextDlg::OnFont);
  bar->addAction(ThemeIcon("edit-copy"), tr("Copy"), m_text, &QTextEdit::copy);
  bar->addAction(ThemeIcon("edit-paste"), tr("Paste"), m_text, &QTextEdit::paste);
  bar->addAction(ThemeIcon("edit-cut"), tr("Cut"), m_text, &QTextEdit::cut);
  AddFormat(*bar, 33039, "Superscript", "format-text-superscript",
            ToggleScript<QTextCharFormat::AlignSuperScript>);
  AddFormat(*bar, 32946, "Subscript", "format-text-subscript", ToggleScript<QTextCharFormat::AlignSubScript>);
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
  connect(buttons, &QDialogButtonBox::accepted, this, &CHTMLTextDlg::OnOK);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  auto* layout = new QVBoxLayout(this);
  layout->addWidget(bar);
  layout->addWidget(m_text);
  layout->addLayout(symbols);
  layout->addWidget(new QLabel(tr("HTML format only support text, do not support CSS and Image.")));
  layout->addWidget(buttons);
  m_text->setFocus();
}

void CHTMLTextDlg::OnFont() {
  QString face = m_text->currentCharFormat().fontFamilies().toStringList().value(0);
  if (!ChooseFontFace(this, face)) return;
  QTextCharFormat format;
  format.setFontFamilies({face});
  m_text->mergeCurrentCharFormat(format);
}

void CHTMLTextDlg::OnFontColor() {
  const QColor color = QColorDialog::getColor(m_text->textColor(), this);
  if (color.isValid()) m_text->setTextColor(color);
}

void CHTMLTextDlg::OnOpenTextFile() {
  const QString path = QFileDialog::getOpenFileName(this, {}, {}, tr("TEXT files (*.txt);;All Files (*.*)"));
  if (path.isEmpty()) return;
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) {
    QMessageBox::warning(this, windowTitle(), tr("%1 can't be read: %2").arg(path, file.errorString()));
    return;
  }
  // No more than fits, and a little to tell that it doesn't.
  const QString text = QString::fromUtf8(file.read(4 * CTextObject::kLongestText));
  if (Qt::mightBeRichText(text))
    ReadMarkup(*m_text->document(), text);
  else
    m_text->setPlainText(text);
}

void CHTMLTextDlg::OnOK() {
  if (WriteMarkup(*m_text->document()).size() <= CTextObject::kLongestText) return accept();
  QMessageBox::information(this, windowTitle(),
                           tr("Text is too long to fit in one TextObject, please make it shorter."));
}

bool CHTMLTextDlg::Edit(QWidget* parent, const QFont& font, const QColor& color, QString& markup) {
  CHTMLTextDlg dialog(parent, font, color, markup);
  if (dialog.exec() != Accepted) return false;
  markup = WriteMarkup(*dialog.m_text->document());
  return true;
}
