#include "app/TextToolBar.h"

#include <QApplication>
#include <QLineEdit>

#include "dialogs/text/TextDialogs.h"
#include "document/editing/TextEditing.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/tools/TableTexts.h"

namespace {

enum Field { kFace = 1, kSize };

}  // namespace

TextToolBar::TextToolBar(Workspace& workspace)
    : QToolBar(tr("Text")), m_workspace(workspace), m_faces(new CHotFontCombo), m_sizes(MakeTextSizeBox()) {
  setObjectName(QStringLiteral("TextToolBar"));
  setIconSize({18, 18});
  m_faces->setToolTip(tr("Font Name"));
  m_faces->setAccessibleName(m_faces->toolTip());
  m_sizes->setToolTip(tr("Font Size"));
  m_sizes->setAccessibleName(m_sizes->toolTip());
  addWidget(m_faces);
  addWidget(m_sizes);
  connect(m_faces, &CHotFontCombo::FaceChosen, this, [this](const QString& face) {
    const CInplaceEditor::Pause typing;
    m_workspace.Try([&] {
      if (CInplaceEditor::ChangeNext([&](MarkupLook& look) { look.face = face; })) return;
      // Other words may be marked next.
      const MarkedWords words = CInplaceEditor::Marked();
      m_tried.Give(m_workspace.ActivePage(), words ? 0 : kFace,
                   [&](Page& trial) { SetTextFace(trial, face, words); });
      TellSharedFont(m_workspace);
    });
  });
  const auto takeSize = [this](int steppedField) {
    const CInplaceEditor::Pause typing;
    const int size = TypedSize(*m_sizes);
    m_workspace.Try([&] {
      if (CInplaceEditor::SizeNext(size)) return;
      const MarkedWords words = CInplaceEditor::MarkedForSize();
      m_tried.Give(m_workspace.ActivePage(), words ? 0 : steppedField,
                   [&](Page& trial) { SetTextSize(trial, size, words); });
    });
    if (size > 0) ShowSize(*m_sizes, size);
  };
  connect(m_sizes, &QComboBox::activated, this, [=] { takeSize(kSize); });
  connect(m_sizes->lineEdit(), &QLineEdit::returnPressed, this, [=] { takeSize(0); });
  connect(m_sizes->lineEdit(), &QLineEdit::editingFinished, this, [=, this] {
    if (m_sizes->lineEdit()->isModified()) takeSize(0);
  });
  // An empty box has nothing to give.
  connect(qApp, &QApplication::focusChanged, this, [this](const QWidget* left) {
    if (left == m_sizes && TypedSize(*m_sizes) == 0) ShowSelection();
  });
}

// The focus leaves the boxes while they go: nothing is to be taken from them any more.
TextToolBar::~TextToolBar() {
  qApp->disconnect(this);
  m_sizes->lineEdit()->disconnect(this);
}

QList<CommandId> TextToolBar::UsualCommands() {
  using enum CommandId;
  return {Bold,      Italic,  Underline, None,   TextLeft,    TextCenter,
          TextRight, Justify, None,      Bullet, NumberBullet};
}

void TextToolBar::ShowSelection() {
  const std::optional<LetterStyle> letters = CInplaceEditor::Letters(m_workspace.ActivePage());
  m_faces->setEnabled(letters.has_value());
  m_sizes->setEnabled(letters.has_value());
  if (!letters) return m_sizes->clearEditText();
  m_faces->SetFace(letters->m_faceName);
  if (!m_sizes->hasFocus()) ShowSize(*m_sizes, qRound(letters->m_fontSize));
}
