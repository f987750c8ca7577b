#pragma once

#include "objects/text/PlacedText.h"
#include "platform/TextLayout.h"

// Where the caret can stand in a text that is on the page, and which letters lie between two such places.
// Positions count characters of the object's text. What is asked of it is answered in page units, through
// every turn and bend of the object, which must outlive it.
class CaretPlaces {
public:
  // Between two characters. Where a line breaks without a blank, that behind its last letter is also the one
  // before the next line: then `endsLine` tells which is meant.
  struct Place {
    qsizetype position = 0;
    bool endsLine = false;

    bool operator==(const Place&) const = default;
  };

  explicit CaretPlaces(TextOnPage text);

  // Along the letters, from their top down, where the next one will appear.
  VectorPath CaretAt(Place place) const;
  // Behind the letters: in pieces where these run both ways.
  VectorPath AreaOf(qsizetype from, qsizetype to) const;
  // Below them.
  VectorPath UnderlineOf(qsizetype from, qsizetype to) const;
  Place NearestTo(PointF at) const;
  // Whether the point lies within the bounds of all letters.
  bool Surround(PointF at) const;

  // --- What keys reach ---
  enum class Way { Left, Right, Up, Down };
  // `goal` remembers how far along its line the caret was, for the next line that is long enough; it begins
  // empty. Nothing where the text ends that way, or for a letter back or on where the order of the letters
  // tells.
  struct Step {
    enum class Kind { Stay, Back, On, To };
    Kind kind = Kind::Stay;
    Place to = {};
  };
  Step StepFrom(Place place, Way way, std::optional<float>& goal) const;
  Place LineStart(Place place) const;
  Place LineEnd(Place place) const;

private:
  // Letters that one shaped line shows.
  struct Run {
    qsizetype start = 0;
    qsizetype end = 0;
    int line = 0;
    bool endsInBlank = false;
    // A line that shows one piece is shaped when somebody asks for its letters: of a long text, few are.
    const TextPiece* unshaped = nullptr;
    bool runsLeft = false;
    std::vector<LetterPlace> letters = {};
    // The run's own units have the baseline at 0.
    float top = 0;
    float bottom = 0;
    QTransform toText = {};
  };
  struct Segment {
    PointF top;
    PointF bottom;
  };

  void AddRuns(const TextPiece& piece);
  static void TakeLetters(Run& run, const TextPiece& piece, const TextLayout& layout,
                          const TextLayout::Placed& placed);
  const Run& Shaped(const Run& run) const;
  // Whose lines lie as near to it as any, as far as one sees without their letters.
  std::vector<const Run*> RunsNear(PointF at) const;
  void AddUpright(const TextPiece& piece);
  const Run* RunAt(Place place) const;
  // The place behind the run's last character, unless only that before the next line is meant there.
  std::optional<Place> EndOf(const Run& run) const;
  // All others in a run stand before one of its characters.
  std::vector<Place> PlacesIn(const Run& run) const;
  float PlaceIn(const Run& run, qsizetype position) const;
  Segment SegmentIn(const Run& run, qsizetype position) const;
  // How far along its line a place is.
  float AlongLine(Place place) const;
  VectorPath Rectangles(qsizetype from, qsizetype to, bool isUnderline) const;
  Step StepToLine(Place place, int lines, std::optional<float>& goal) const;
  Step StepAside(Place place, bool toRight) const;
  VectorPath OnPage(VectorPath path) const;

  const TextOnPage m_text;
  mutable std::vector<Run> m_runs;  // in the order of the text
  int m_pieceLine = 0;
};
