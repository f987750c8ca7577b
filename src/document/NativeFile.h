#pragma once

#include <memory>
#include <vector>

#include <QByteArray>
#include <QDateTime>
#include <QString>

#include "document/PageSetup.h"
#include "document/PageState.h"
#include "platform/Progress.h"

class PicturesBeside;

// A whole document as the native file holds it.
struct DocumentContents {
  struct PageContents {
    std::shared_ptr<const PageState> state;
    Point scrollPosition;
  };

  PageSetup setup;
  std::vector<PageContents> pages;
  int activePage = 0;
};

QByteArray WriteDocument(const DocumentContents& contents);

struct ReadResult {
  // Empty when the document could be read.
  QString error;
  // What was left out of a document that could be read otherwise, to be told to the user.
  QString warning;
  DocumentContents contents;
  // What the file had when it was read.
  QDateTime fileTime = {};

  bool IsGood() const { return error.isEmpty(); }
};

ReadResult ReadDocument(const QByteArray& bytes);

// Replaces the file only when everything is written. Empty when that went well, else the reason.
QString SaveDocumentFile(const DocumentContents& contents, const QString& path);
// The same on any thread. Cancelled, it leaves the file as it was.
QString SaveDocumentFile(const DocumentContents& contents, const QString& path, Progress& progress);
// The same for a file that is written again and again: its pictures stay beside it, where they are found
// again.
QString SaveDocumentFile(const DocumentContents& contents, const QString& path, PicturesBeside& pictures);
ReadResult LoadDocumentFile(const QString& path);
// The same on any thread. Cancelled, it answers something that is of no use.
ReadResult LoadDocumentFile(const QString& path, Progress& progress);
