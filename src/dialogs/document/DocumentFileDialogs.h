#pragma once

#include <QString>

class QWidget;

// Empty when the user gives up.
QString AskForDocumentToOpen(QWidget* parent, const QString& folder);
// With the native ending, once; asks before another file is replaced.
QString AskForDocumentToSave(QWidget* parent, const QString& path);
// The path that a document saved under this name gets.
QString WithNativeEnding(const QString& path);
