#pragma once

#include <span>

#include <QDir>
#include <QString>

class CKaliqDoc;
class QWidget;

// Where people look for their documents first, and for what they made beside them.
QDir UsualFolder(const CKaliqDoc& document);

// Empty when the user gives up.
QString AskForDocumentToOpen(QWidget* parent, const QString& folder);
// With the native ending, once; asks before another file is replaced.
QString AskForDocumentToSave(QWidget* parent, const QString& path);
// The path that a document saved under this name gets.
QString WithNativeEnding(const QString& path);

struct FileFormat {
  const char* name;
  const char* ending;
};
// A path that ends like one of the formats: as the user typed it, else like the chosen format. Proposes the
// one that was taken last under the same title.
QString AskForFileToWrite(QWidget* parent, const QString& title, const QString& path,
                          std::span<const FileFormat> formats);
// Asks before another file is replaced; true where there is none.
bool MayReplace(QWidget* parent, const QString& title, const QString& path);
// `path` with the ending of the chosen format, unless it has that of any.
QString WithEnding(const QString& path, std::span<const FileFormat> formats, size_t chosen);
