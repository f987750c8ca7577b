#include "controls/HotFontCombo.h"

#include <QApplication>
#include <QFontDatabase>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QStyledItemDelegate>

#include "controls/WheelGuard.h"
#include "platform/FontNames.h"

namespace {

// Each family in its own letters, made only for the lines that are seen.
class FamilyDelegate final : public QStyledItemDelegate {
public:
  using QStyledItemDelegate::QStyledItemDelegate;

protected:
  void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override {
    QStyledItemDelegate::initStyleOption(option, index);
    const QString family = index.data().toString();
    // A font of pictures can't spell its own name.
    if (!QFontDatabase::writingSystems(family).contains(QFontDatabase::Symbol))
      option->font.setFamily(family);
  }
};

}  // namespace

CHotFontCombo::CHotFontCombo(QWidget* parent) : QComboBox(parent) {
  setItemDelegate(new FamilyDelegate(this));
  GuardFromWheel(*this);
  setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
  setMinimumContentsLength(16);
  connect(this, &QComboBox::activated, this, [this](int index) {
    m_face = itemText(index);
    emit FaceChosen(m_face);
  });
  connect(qGuiApp, &QGuiApplication::fontDatabaseChanged, this, [this] {
    if (m_isFilled) FillFontList();
  });
}

void CHotFontCombo::SetFace(const QString& face) {
  m_face = WithoutMaker(face);
  if (currentText() == m_face) return;
  if (findText(m_face, Qt::MatchExactly) < 0) {
    if (!m_isFilled) clear();
    insertItem(0, m_face);
  }
  setCurrentIndex(findText(m_face, Qt::MatchExactly));
}

void CHotFontCombo::FillFontList() {
  m_isFilled = true;
  clear();
  addItems(InstalledFonts());
  SetFace(m_face);
}

void CHotFontCombo::EnsureFilled() {
  if (!m_isFilled) FillFontList();
}

void CHotFontCombo::showPopup() {
  EnsureFilled();
  QComboBox::showPopup();
}

// Arrow keys and typing choose from the closed list too.
void CHotFontCombo::focusInEvent(QFocusEvent* event) {
  EnsureFilled();
  QComboBox::focusInEvent(event);
}

// A blank is part of the name that is being typed, and opens the list only by itself.
void CHotFontCombo::keyPressEvent(QKeyEvent* event) {
  const bool goesOn =
      m_sinceLetter.isValid() && m_sinceLetter.elapsed() < QApplication::keyboardInputInterval();
  if (!event->text().isEmpty()) m_sinceLetter.start();
  if (event->key() != Qt::Key_Space || !goesOn) return QComboBox::keyPressEvent(event);
  QKeyEvent blank(QEvent::KeyPress, Qt::Key_unknown, event->modifiers(), event->text());
  QComboBox::keyPressEvent(&blank);
}
