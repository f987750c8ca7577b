#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include <QPointF>
#include <QTransform>

#include "interchange/ReadDrawing.h"

// The texts of drawings, which know lines only, as frames of the page.

// Words in one look, as the drawing has them: one line, or paragraphs.
struct DrawnLine {
  QString text;
  Font font;  // its size in page units
  ColorRef color = 0;
  // The baseline starts, has its middle or ends there.
  QPointF at;
  TextAlign align = TextAlign::Near;
  double angle = 0;  // degrees, clockwise

  // --- Of paragraphs, whose lines are parted by line ends ---
  // Which of their lines stands there.
  TextAlign lineThere = TextAlign::Near;
  double lineHeight = 0;
  // Where lines break; 0 where only the text says so.
  double width = 0;

  // For looks that a frame has no means for: then the words become text art, which this paints.
  std::function<void(CDiagramObject&)> paint = {};
  // How letters are mirrored, slanted or stretched, in place of the angle. They become a curve, which needs
  // to be painted, too.
  std::optional<QTransform> form = {};
};

using DrawnObjects = std::vector<std::unique_ptr<CDiagramObject>>;

// The texts of a drawing while it is read. Laying out words takes longer than all else, so all cores do it at
// the end.
class DrawnTexts {
public:
  // Does what is left to do for a frame; it may put something else in its place, or nothing.
  using Finish = std::function<void(std::unique_ptr<CDiagramObject>&)>;

  // `place` is how many of the drawing's other objects lie below. Lines that belong together share a frame:
  // one look, one edge and even distances. Each baseline stays where it was.
  void Add(std::vector<DrawnLine> lines, size_t place, Finish finish = {});
  size_t Count() const { return m_count; }
  // The drawing with them.
  DrawnObjects PutAmong(DrawnObjects objects, DrawingNotes& notes) &&;

private:
  struct Text {
    std::vector<DrawnLine> lines;
    size_t place;
    Finish finish;
  };
  std::vector<Text> m_texts;
  size_t m_count = 0;
};

// Whether letters of another width stand in for it.
bool IsFontMissing(const QString& face);
// How far the words reach from the start to the end of the baseline.
double WidthOfWords(const Font& font, const QString& text);
