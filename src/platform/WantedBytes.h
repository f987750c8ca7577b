#pragma once

#include <QBuffer>

#include "platform/Progress.h"

// Takes a file that is packed in memory, for as long as anybody wants it. Afterwards every write fails, which
// ends the work of most encoders.
class WantedBytes final : public QBuffer {
public:
  explicit WantedBytes(const Progress& progress) : m_progress(progress) { open(QIODevice::WriteOnly); }

protected:
  qint64 writeData(const char* bytes, qint64 count) override {
    return m_progress.IsCancelled() ? -1 : QBuffer::writeData(bytes, count);
  }

private:
  const Progress& m_progress;
};
