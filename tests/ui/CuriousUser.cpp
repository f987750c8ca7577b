#include "CuriousUser.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAbstractSlider>
#include <QAbstractSpinBox>
#include <QApplication>
#include <QComboBox>
#include <QDir>
#include <QFileDialog>
#include <QLineEdit>
#include <QMenu>
#include <QMessageBox>
#include <QTabBar>
#include <QTest>
#include <QTextEdit>
#include <QTimer>

#include "AnyTool.h"
#include "commands/CommandTable.h"
#include "document/EditStep.h"
#include "document/editing/LayerEditing.h"
#include "ui/ModalDialog.h"
#include "view/InplaceEditor.h"
#include "view/ToolOptions.h"

namespace {

constexpr Qt::KeyboardModifiers kModifiers[] = {Qt::NoModifier, Qt::NoModifier, Qt::ShiftModifier,
                                                Qt::ControlModifier};

constexpr std::array kKeys{Qt::Key_Escape, Qt::Key_Tab,   Qt::Key_Backspace, Qt::Key_Return, Qt::Key_Delete,
                           Qt::Key_Left,   Qt::Key_Right, Qt::Key_Up,        Qt::Key_Down,   Qt::Key_F2};

// By key, also while the mouse holds something.
constexpr std::array kInBetween{CommandId::Undo, CommandId::Undo,      CommandId::Redo, CommandId::Delete,
                                CommandId::Cut,  CommandId::SelectAll, CommandId::Paste};

// Menus are tried by their commands.
bool CanBeUsed(const QWidget& part) {
  if (!part.isVisible() || !part.isEnabled() || part.size().isEmpty()) return false;
  return qobject_cast<const QAbstractButton*>(&part) || qobject_cast<const QAbstractItemView*>(&part) ||
         qobject_cast<const QAbstractSlider*>(&part) || qobject_cast<const QAbstractSpinBox*>(&part) ||
         qobject_cast<const QComboBox*>(&part) || qobject_cast<const QLineEdit*>(&part) ||
         qobject_cast<const QTextEdit*>(&part) || qobject_cast<const QTabBar*>(&part);
}

}  // namespace

CuriousUser::CuriousUser(CMainFrame& frame, const QString& folder, unsigned seed)
    : m_frame(frame), m_folder(folder), m_random(seed) {}

void CuriousUser::Work(int actions) {
  m_left = actions;
  QTimer::singleShot(0, this, &CuriousUser::Next);
  m_loop.exec();
}

void CuriousUser::Next() {
  // Planned before anything is done, since that may wait for an answer in a dialog.
  QTimer::singleShot(0, this, &CuriousUser::Next);
  if (m_left-- > 0)
    Act();
  else
    Leave();
}

void CuriousUser::Leave() {
  QWidget* open = QApplication::activePopupWidget();
  if (!open) open = QApplication::activeModalWidget();
  if (!open) return m_loop.quit();
  // Whether something may be lost: with one of its answers the dialog below closes, too.
  if (auto* question = qobject_cast<QMessageBox*>(open)) return OneOf(question->buttons())->click();
  open->close();
}

QString CuriousUser::AnyText() {
  static const QStringList texts{
      "0",   "1",  "-1",     "7",     "100",  "999999", "1e9", "-0.5",
      "a b", "Ωß", "x,y;\"", "Words", "#00F", "",       "  ",  "a much longer text"};
  return OneOf(texts);
}

QPoint CuriousUser::AnyPlaceIn(const QWidget& widget) {
  return {Random(std::max(widget.width(), 1)), Random(std::max(widget.height(), 1))};
}

// --- The page ---

void CuriousUser::UseMouseOnPage() {
  QWidget* page = m_frame.View().viewport();
  const Qt::KeyboardModifiers keys = kModifiers[Random(std::size(kModifiers))];
  // Half of the time on the current object or its handles.
  const ObjectId current = m_frame.ActivePage().Selected().current;
  const CDiagramObject* object = m_frame.ActivePage().State().Find(current);
  const QRectF box = object ? m_frame.View().ToDeviceRect(object->GetBoundRect()) : QRectF();
  const QPointF onObject(box.x() + box.width() * Random(3) / 2, box.y() + box.height() * Random(3) / 2);
  QPoint at = object && Random(2) ? onObject.toPoint() : AnyPlaceIn(*page);
  const Qt::MouseButton button = Random(10) ? Qt::LeftButton : Qt::RightButton;
  if (Random(6) == 0) return QTest::mouseDClick(page, button, keys, at);
  // Often on one place again, as whoever draws a line does.
  for (int presses = 1 + Random(3); presses > 0; --presses) {
    QTest::mousePress(page, button, keys, at);
    for (int moves = Random(4); moves > 0; --moves) {
      if (Random(4) == 0) m_frame.RunCommand(OneOf(kInBetween));
      at = Random(2) ? AnyPlaceIn(*page) : at + QPoint(Random(60) - 30, Random(60) - 30);
      QTest::mouseMove(page, at);
    }
    QTest::mouseRelease(page, button, keys, at);
    if (Random(4) == 0) m_frame.RunCommand(OneOf(kInBetween));
  }
}

void CuriousUser::ChooseTool() {
  TakeAnyTool(m_frame, m_random);
  if (Random(2)) SelectSome();
}

void CuriousUser::RunCommand() {
  const std::span<const Command> group = OneOf(CommandGroups());
  if (!group.empty()) m_frame.RunCommand(OneOf(group).id);
}

void CuriousUser::SelectSome() {
  const std::vector<ObjectPtr>& objects = m_frame.ActivePage().State().Objects();
  Selection selection;
  for (int i = Random(4); i >= 0 && !objects.empty(); --i) {
    selection.current = OneOf(objects)->m_id;
    selection.ids.insert(selection.current);
  }
  m_frame.ActivePage().Select(selection);
}

void CuriousUser::ChangeLayers() {
  Page& page = m_frame.ActivePage();
  // Mostly all of them at once, which people do and forget.
  const int only = Random(4) ? -1 : Random(LayerCount(page.Properties()));
  const bool hides = Random(2), isOpen = Random(3);
  for (int layer = 0; layer < LayerCount(page.Properties()); ++layer) {
    if (only >= 0 && layer != only) continue;
    hides ? SetLayerVisible(page, layer, isOpen) : SetLayerLocked(page, layer, !isOpen);
  }
}

void CuriousUser::TypeText() {
  auto* editor = m_frame.View().findChild<CInplaceEditor*>();
  QWidget* target = editor && editor->isVisible() ? static_cast<QWidget*>(editor) : &m_frame.View();
  if (Random(3))
    ::TypeText(*target, AnyText());
  else
    QTest::keyClick(target, OneOf(kKeys), kModifiers[Random(4)]);
}

// So that the session doesn't get slower and slower.
void CuriousUser::KeepDocumentSmall() {
  constexpr int kManyPages = 4;
  constexpr size_t kManyObjects = 60, kSome = 20;
  CKaliqDoc& document = m_frame.Document();
  if (document.PageCount() > kManyPages) document.RemovePage(0);
  const std::vector<ObjectPtr>& objects = m_frame.ActivePage().State().Objects();
  if (objects.size() < kManyObjects) return;
  QSet<ObjectId> old;
  for (size_t i = 0; i + kSome < objects.size(); ++i) old.insert(objects[i]->m_id);
  EditStep step(m_frame.ActivePage(), EditReach::Everything);
  step.Remove(old);
  step.Commit();
}

void CuriousUser::Act() {
  if (QWidget* popup = QApplication::activePopupWidget()) {
    if (Random(3) == 0) popup->close();
    return QTest::mouseClick(popup, Qt::LeftButton, {}, AnyPlaceIn(*popup));
  }
  if (QWidget* dialog = QApplication::activeModalWidget()) return UseDialog(*dialog);
  if (!m_frame.isVisible()) m_frame.show();
  KeepDocumentSmall();
  if (Random(30) == 0) return ChangeLayers();
  // The next click asks instead of doing anything.
  if (Random(60) == 0) m_frame.RunCommand(CommandId::WhatsThis);
  switch (Random(12)) {
    case 0:
    case 1:
    case 2:
      return UseMouseOnPage();
    case 3:
      return ChooseTool();
    case 4:
      return SelectSome();
    case 5:
      return TypeText();
    case 6:
    case 7:
      return UseSomethingIn(m_frame);
    default:
      return RunCommand();
  }
}

// --- Everything else ---

void CuriousUser::UseDialog(QWidget& dialog) {
  constexpr int kPatience = 8;
  if (auto* files = qobject_cast<QFileDialog*>(&dialog)) return ChooseFile(*files);
  if (Random(kPatience)) return UseSomethingIn(dialog);
  if (auto* answered = qobject_cast<QDialog*>(&dialog); answered && Random(4))
    answered->accept();
  else
    dialog.close();
}

void CuriousUser::ChooseFile(QFileDialog& dialog) {
  const QStringList names = QDir(m_folder).entryList(QDir::Files);
  QString name = dialog.acceptMode() == QFileDialog::AcceptSave || names.isEmpty()
                     ? QStringLiteral("file %1").arg(Random(5))
                     : OneOf(names);
  if (auto* line = dialog.findChild<QLineEdit*>()) line->setText(QDir(m_folder).filePath(name));
  if (Random(5)) static_cast<QDialog&>(dialog).accept();
  // Where it doesn't take the name.
  if (dialog.isVisible()) dialog.reject();
}

void CuriousUser::UseSomethingIn(QWidget& window) {
  std::vector<QWidget*> parts;
  for (QWidget* part : window.findChildren<QWidget*>())
    if (part->window() == window.window() && CanBeUsed(*part)) parts.push_back(part);
  if (!parts.empty()) Use(*OneOf(parts));
}

void CuriousUser::Use(QWidget& part) {
  if (auto* list = qobject_cast<QAbstractItemView*>(&part)) {
    const QPoint at = AnyPlaceIn(*list->viewport());
    QTest::mouseClick(list->viewport(), Qt::LeftButton, kModifiers[Random(4)], at);
  } else if (auto* button = qobject_cast<QAbstractButton*>(&part)) {
    button->click();
  } else if (auto* slider = qobject_cast<QAbstractSlider*>(&part)) {
    slider->setValue(slider->minimum() + Random(std::max(slider->maximum() - slider->minimum(), 0) + 1));
  } else if (auto* tabs = qobject_cast<QTabBar*>(&part)) {
    if (tabs->count() > 0) tabs->setCurrentIndex(Random(tabs->count()));
  } else if (qobject_cast<QComboBox*>(&part)) {
    QTest::keyClick(&part, Random(2) ? Qt::Key_Down : Qt::Key_Up);
  } else {
    part.setFocus();
    QTest::keyClick(&part, Qt::Key_A, Qt::ControlModifier);
    ::TypeText(part, AnyText());
    if (Random(3) == 0) QTest::keyClick(&part, Qt::Key_Return);
  }
}
