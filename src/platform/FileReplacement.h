#pragma once

#include <QByteArrayView>
#include <QSaveFile>

// Writes a file anew. The old one stays until all of the new one is on the disk, so that a full disk, a crash
// or a power cut leaves the one or the other, whole.
class FileReplacement {
public:
  explicit FileReplacement(const QString& path);

  // Once something went wrong, nothing more is written.
  void Write(QByteArrayView bytes);
  // Puts the file in the old one's place. Empty when that went well, else the reason why the old one stays.
  QString Finish();

private:
  QSaveFile m_file;
  QString m_reason;
};

// The same for a file that is there as a whole.
QString ReplaceFile(const QString& path, QByteArrayView bytes);

// Gives a file a second name, so that it stays until both are gone. False where that can't be.
bool ShareFile(const QString& path, const QString& other);
// The same file in another place, which may be on another disk. Empty when that went well, else the reason.
QString CopyFile(const QString& path, const QString& other);
