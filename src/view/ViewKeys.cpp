#include "view/ViewKeys.h"

#include "document/Page.h"
#include "view/Workspace.h"

namespace {

enum class With { Anything, Control, ControlOrShift };

struct KeyRow {
  int key;
  With with;
  int command;
};

constexpr KeyRow kKeys[] = {
    {Qt::Key_Delete, With::Anything, 33016},   // Delete
    {Qt::Key_A, With::Control, 33210},         // Select All
    {Qt::Key_B, With::Control, 926},           // Save as Image
    {Qt::Key_D, With::Control, 953},           // Selection Tool
    {Qt::Key_E, With::Control, 769},           // Apply Style
    {Qt::Key_F, With::Control, 94},            // Search
    {Qt::Key_G, With::Control, 768},           // Get Style
    {Qt::Key_I, With::ControlOrShift, 33903},  // Insert Image
    {Qt::Key_J, With::Control, 113},           // Group
    {Qt::Key_K, With::Control, 114},           // Ungroup
    {Qt::Key_L, With::Control, 720},           // Lock
    {Qt::Key_M, With::Anything, 33964},        // Import
    {Qt::Key_Q, With::Anything, 33965},        // Export
    {Qt::Key_T, With::Control, 115},           // Table
    {Qt::Key_U, With::Control, 721},           // Unlock
    {Qt::Key_W, With::Control, 107},           // Output to PDF
    {Qt::Key_F3, With::Anything, 552},         // Find Next
};

bool Fits(With with, Qt::KeyboardModifiers held) {
  switch (with) {
    case With::Control:
      return held & Qt::ControlModifier;
    case With::ControlOrShift:
      return held & (Qt::ControlModifier | Qt::ShiftModifier);
    default:
      return true;
  }
}

}  // namespace

bool RunViewKey(const QKeyEvent& event, Workspace& workspace) {
  // This one begins with nothing selected, too.
  if (event.key() == Qt::Key_D && event.modifiers() & Qt::ControlModifier)
    workspace.ActivePage().SelectNone();
  for (const KeyRow& row : kKeys) {
    if (row.key != event.key() || !Fits(row.with, event.modifiers())) continue;
    workspace.RunCommand(row.command);
    return true;
  }
  return false;
}

QKeySequence ViewKeyOf(int command) {
  const auto row = std::ranges::find(kKeys, command, &KeyRow::command);
  if (row == std::end(kKeys)) return {};
  return QKeySequence(row->with == With::Anything ? row->key : row->key | static_cast<int>(Qt::CTRL));
}
