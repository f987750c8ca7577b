#pragma once

#include <map>
#include <memory>
#include <vector>

#include <QSizeF>
#include <QStringList>

#include "objects/base/DiagramObject.h"

// Parts of drawings that a page can't show, or not as they were.
enum class DrawingPart {
  Picture,
  Mask,
  Clip,
  Filter,
  Pattern,
  LineGradient,
  EllipticalGradient,
  Gradient,
  Dashes,
  SlantedLine,
  Blending,
  Opacity,
  Text,
  Figure,
  Layer,
  Rest,
};

// What became of them, so that nothing vanishes unsaid.
class DrawingNotes {
public:
  void LeaveOut(DrawingPart part) { ++m_leftOut[part]; }
  void Simplify(DrawingPart part) { ++m_simplified[part]; }
  // A whole sentence of the reader's own.
  void Say(const QString& sentence) { m_sentences += sentence; }
  // Of another drawing that comes along.
  void Add(const DrawingNotes& others);

  // "2 pictures, 1 mask"
  QString LeftOut() const { return ListOf(m_leftOut); }
  QString Simplified() const { return ListOf(m_simplified); }
  const QStringList& Sentences() const { return m_sentences; }

private:
  using Counts = std::map<DrawingPart, int>;
  static QString ListOf(const Counts& counts);

  Counts m_leftOut;
  Counts m_simplified;
  QStringList m_sentences;
};

// For a sentence: the first of them and how many more there are.
QString ListOfNames(const QStringList& names);

// What a drawing of another program gives a page.
struct ReadDrawing {
  // The lowest first. Their layer is a place in `layers`.
  std::vector<std::unique_ptr<CDiagramObject>> objects = {};
  // Why nothing could be read; empty when it went well.
  QString error = {};
  DrawingNotes notes = {};
  // Those that the objects lie on, in the drawing's order; an empty name is the page's current layer. Without
  // any, everything goes there.
  QStringList layers = {};
};

// The scale at which a drawing comes to the page: its own, where the page has room for that, otherwise as
// large as the margins allow, as printers leave out what lies on the edge. `own` is 0 for a drawing that
// doesn't tell how large it is.
double ScaleOnPage(QSizeF drawing, double own, QSizeF page, DrawingNotes& notes);

// A kind of file that drawings come in.
struct DrawingFormat {
  const char* ending;
  const char* name;  // as file dialogs show it
  // `page` is how large the page is.
  ReadDrawing (*read)(const QByteArray& file, QSizeF page);
};
// By the name's ending; null for a file that is no drawing.
const DrawingFormat* FindDrawingFormat(const QString& path);
// For file dialogs: all kinds together, then each alone.
QString DrawingFilters();

// With an error where the file can't be read or shows nothing.
ReadDrawing ReadDrawingFile(const QString& path, QSizeF page);
