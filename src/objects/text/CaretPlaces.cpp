/*
 * Splits laid out text into runs of letters and finds from them where the caret stands, what a
 * selection covers and where a click or key leads. The constructor makes the runs in text order; a
 * piece that is sure to be one line gets its letters only when Shaped is asked. Geometry goes from
 * a run's own units through toText into the text's, then through OnPage onto the page. A run's
 * neighbours and index are found by its address, so m_runs must not grow after construction.
 */
#include "objects/text/CaretPlaces.h"

#include "platform/About.h"

namespace {

constexpr float kNear = 0.01f;

float DistanceTo(PointF at, PointF from, PointF to) {
  const PointF way = to - from, there = at - from;
  const float length = way.x * way.x + way.y * way.y;
  const float share = length > 0 ? std::clamp((there.x * way.x + there.y * way.y) / length, 0.f, 1.f) : 0;
  return Distance(at, from + way * share);
}

// How far the point lies above or below, seen along the caret.
float Beyond(PointF at, PointF top, PointF bottom) {
  const PointF way = bottom - top, there = at - top;
  // At least kNear, so that a caret without length does not divide by zero. On one of length 10, a
  // point at 14 along it lies 4 beyond, one at -3 lies 3, and one at 5 lies 0.
  const float length = std::max(Distance(top, bottom), kNear);
  const float along = (there.x * way.x + there.y * way.y) / length;
  return std::max({0.f, -along, along - length});
}

}  // namespace

CaretPlaces::CaretPlaces(TextOnPage text) : m_text(std::move(text)) {
  for (const TextPiece& piece : m_text.text.pieces) {
    if (piece.start == TextPiece::kAdded) continue;
    if (m_text.text.flow == TextFlow::Columns && piece.angle == 0)
      AddUpright(piece);
    else
      AddRuns(piece);
  }
}

void CaretPlaces::AddRuns(const TextPiece& piece) {
  int line = m_runs.empty() ? 0 : m_runs.back().line + (piece.line != m_pieceLine);
  m_pieceLine = piece.line;
  const auto endsInBlank = [&](qsizetype end) {
    // Along an arc one blank stands for both characters of a line's end.
    const QStringView shown = QStringView(piece.text).left(end + piece.lead);
    return end > 0 && !shown.isEmpty() && shown.back().isSpace();
  };
  if (!piece.format.wrap && !piece.text.contains(u'\n') && !piece.text.contains(u'\r')) {
    // One line for certain, so its range is known without shaping. Letters, edges and toText stay
    // empty until Shaped fills them.
    m_runs.push_back({.start = piece.start,
                      .end = piece.start + piece.count,
                      .line = line,
                      .endsInBlank = endsInBlank(piece.count),
                      .unshaped = &piece});
    return;
  }
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format, true);
  for (const TextLayout::Placed& placed : layout.Lines()) {
    Run run{.line = line++};
    TakeLetters(run, piece, layout, placed);
    run.endsInBlank = run.end > run.start && endsInBlank(run.end - piece.start);
    m_runs.push_back(std::move(run));
  }
}

void CaretPlaces::TakeLetters(Run& run, const TextPiece& piece, const TextLayout& layout,
                              const TextLayout::Placed& placed) {
  // The layout counts from the start of piece.text, positions from behind its lead. With a lead of
  // 2, 5 characters and a line from 0 to 7, the letters are taken from index 2 up to 7.
  const qsizetype first = std::clamp(placed.line->start - piece.lead, qsizetype(0), piece.count),
                  last = std::clamp(placed.line->end - piece.lead, first, piece.count);
  const auto letters = placed.line->letters.begin() + (first + piece.lead - placed.line->start);
  const auto baseline = static_cast<float>(layout.Text()->baseline);
  run.start = piece.start + first;
  run.end = piece.start + last;
  run.runsLeft = placed.line->runsLeft;
  run.letters = {letters, letters + (last - first)};
  run.top = -baseline;
  run.bottom = static_cast<float>(layout.Text()->lineHeight) - baseline;
  run.toText = placed.toPage;
  // Multiplied from the right, so the turn comes after the line has been put in its place.
  if (piece.angle != 0) run.toText *= About({piece.box.x, piece.box.y}, QTransform().rotate(piece.angle));
}

// Fills the run in place at its first use, though the method is const. TakeLetters sets start and
// end anew, so whoever matches them with letters must read them from the result. Without a laid
// out line the letters stay empty.
const CaretPlaces::Run& CaretPlaces::Shaped(const Run& run) const {
  if (!run.unshaped) return run;
  const TextPiece& piece = *run.unshaped;
  Run& shaped = m_runs[static_cast<size_t>(&run - m_runs.data())];
  shaped.unshaped = nullptr;
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format, true);
  if (!layout.Lines().empty()) TakeLetters(shaped, piece, layout, layout.Lines().front());
  return shaped;
}

// A letter of a column that itself stands upright: the caret lies above or below it.
void CaretPlaces::AddUpright(const TextPiece& piece) {
  const int line = m_runs.empty() ? 0 : m_runs.back().line + (piece.line != m_pieceLine);
  m_pieceLine = piece.line;
  Run run{.start = piece.start, .end = piece.start + piece.count, .line = line, .bottom = piece.box.width};
  // All characters of the piece make up one upright letter: the first takes the whole height and
  // the others none. At size 20 with two characters, the places are 0, 20 and 20.
  run.letters.assign(static_cast<size_t>(piece.count), {piece.font.size, piece.font.size});
  if (!run.letters.empty()) run.letters.front().start = 0;
  // The turn applies first, then the shift: x goes down, and y from the box's right edge to its
  // left. In a box at (100, 50) that is 20 wide, (0, 0) lands at (120, 50) and (0, 20) at (100,
  // 50), so the caret lies flat.
  run.toText.translate(piece.box.Right(), piece.box.y).rotate(90);
  m_runs.push_back(std::move(run));
}

VectorPath CaretPlaces::OnPage(VectorPath path) const {
  if (m_text.toPage && !path.IsEmpty()) m_text.toPage(path);
  return path;
}

// --- Places ---

const CaretPlaces::Run* CaretPlaces::RunAt(Place place) const {
  const auto startOf = [](const Run& run) { return run.start; };
  // The last run that starts at or before the position is wanted, and the binary search needs
  // m_runs sorted by start. A position in a gap belongs to the run before it.
  const auto next = std::ranges::upper_bound(m_runs, place.position, {}, startOf);
  if (m_runs.empty()) return nullptr;
  if (next == m_runs.begin()) return &m_runs.front();
  const Run* run = &*std::prev(next);
  const bool isBefore = place.endsLine && run != &m_runs.front() && run->start == place.position;
  return isBefore && std::prev(run)->end == place.position ? std::prev(run) : run;
}

std::optional<CaretPlaces::Place> CaretPlaces::EndOf(const Run& run) const {
  const Run* next = &run == &m_runs.back() ? nullptr : &run + 1;
  if (!next || next->start != run.end) return Place{run.end};
  // Runs that touch share a position. On the same line, or behind a blank, the next run's start
  // stands for it. If 0 to 2 breaks straight into 2 to 4 inside a word, 2 counts twice, here with
  // endsLine.
  const bool breaksWord = next->line != run.line && run.end > run.start && !run.endsInBlank;
  return breaksWord ? std::optional(Place{run.end, true}) : std::nullopt;
}

std::vector<CaretPlaces::Place> CaretPlaces::PlacesIn(const Run& run) const {
  std::vector<Place> places;
  for (qsizetype position = run.start; position < run.end; ++position) places.push_back({position});
  if (const std::optional<Place> end = EndOf(run)) places.push_back(*end);
  return places;
}

float CaretPlaces::PlaceIn(const Run& found, qsizetype position) const {
  const Run& run = Shaped(found);
  if (run.letters.empty()) return 0;
  const qsizetype before = std::clamp(position, run.start, run.end) - run.start;
  // The end of the letter before, not the start of the next: where directions meet, these lie
  // apart. In a run from 10, position 12 is the end of letters[1].
  return before == 0 ? run.letters.front().start : run.letters[static_cast<size_t>(before) - 1].end;
}

CaretPlaces::Segment CaretPlaces::SegmentIn(const Run& found, qsizetype position) const {
  const Run& run = Shaped(found);
  const float x = PlaceIn(run, position);
  return {Mapped(run.toText, {x, run.top}), Mapped(run.toText, {x, run.bottom})};
}

VectorPath CaretPlaces::CaretAt(Place place) const {
  VectorPath path;
  const Run* run = RunAt(place);
  if (!run) return path;
  const Segment caret = SegmentIn(*run, place.position);
  path.AddLine(caret.top, caret.bottom);
  return OnPage(std::move(path));
}

VectorPath CaretPlaces::Rectangles(qsizetype from, qsizetype to, bool isUnderline) const {
  VectorPath path;
  const auto add = [&](const Run& run, float left, float right) {
    const float height = run.bottom - run.top;
    const float top = isUnderline ? run.bottom - height / 12 : run.top;
    std::array corners{PointF{left, top}, PointF{right, top}, PointF{right, run.bottom},
                       PointF{left, run.bottom}};
    for (PointF& corner : corners) corner = Mapped(run.toText, corner);
    path.AddPolygon(corners);
  };
  for (const Run& found : m_runs) {
    // Checked before Shaped, so that runs outside the range are not shaped for it.
    if (from >= found.end || to <= found.start) continue;
    const Run& run = Shaped(found);
    // On an arc, one blank stands for both characters of a line's end: shaped, the run is shorter.
    const qsizetype first = std::max(from, run.start),
                    last = std::min(to, run.start + std::ssize(run.letters));
    std::vector<std::pair<float, float>> spans;
    for (qsizetype i = first; i < last; ++i) {
      const LetterPlace& letter = run.letters[static_cast<size_t>(i - run.start)];
      spans.emplace_back(std::min(letter.start, letter.end), std::max(letter.start, letter.end));
    }
    // Sorted by their left edge, spans that touch or overlap merge into one rectangle: 0 to 5, 5
    // to 9 and 20 to 26 give 0 to 9 and 20 to 26.
    std::ranges::sort(spans);
    for (size_t i = 0; i < spans.size();) {
      const float left = spans[i].first;
      float right = spans[i].second;
      for (++i; i < spans.size() && spans[i].first <= right + kNear; ++i)
        right = std::max(right, spans[i].second);
      add(run, left, right);
    }
  }
  // Where rectangles of two runs overlap, the odd-even rule would leave a hole.
  path.SetRule(FillRule::Winding);
  return OnPage(std::move(path));
}

VectorPath CaretPlaces::AreaOf(qsizetype from, qsizetype to) const { return Rectangles(from, to, false); }
VectorPath CaretPlaces::UnderlineOf(qsizetype from, qsizetype to) const { return Rectangles(from, to, true); }

std::vector<const CaretPlaces::Run*> CaretPlaces::RunsNear(PointF at) const {
  std::vector<const Run*> runs;
  for (const Run& run : m_runs) runs.push_back(&run);
  constexpr size_t kMany = 50;
  const auto isOneLine = [](const Run& run) { return run.unshaped && run.unshaped->angle == 0; };
  // The loops below read the `unshaped` of every run, so it must be set in all of them; otherwise
  // every run stays.
  if (runs.size() < kMany || !std::ranges::all_of(m_runs, isOneLine)) return runs;
  VectorPath edges;
  for (const Run& run : m_runs) {
    const RectF& box = run.unshaped->box;
    edges.StartFigure();
    edges.AddLine({box.x, box.y}, {box.x, box.Bottom()});
  }
  edges = OnPage(std::move(edges));
  if (edges.FigureCount() < static_cast<int>(runs.size())) return runs;
  std::vector<float> beyond;
  for (const PathFigure& figure : edges.Figures())
    beyond.push_back(Beyond(at, figure.points.front(), figure.points.back()));
  const float nearest = *std::ranges::min_element(beyond);
  std::erase_if(runs, [&](const Run* run) {
    // The index comes from the address, since erasing shifts the list. With the nearest at 0 and
    // letters of size 12, a run 10 beyond stays and one 30 beyond goes.
    return beyond[static_cast<size_t>(run - m_runs.data())] > nearest + run->unshaped->font.size;
  });
  return runs;
}

bool CaretPlaces::Surround(PointF at) const {
  if (m_runs.empty()) return false;
  VectorPath boxes;
  for (const TextPiece& piece : m_text.text.pieces) {
    const RectF& box = piece.box;
    if (piece.start == TextPiece::kAdded || piece.text.isEmpty()) continue;
    // Letters on an arc and in columns are few.
    if (piece.angle != 0 || piece.format.wrap) return AreaOf(0, m_runs.back().end).Bounds().Contains(at);
    boxes.AddRectangle({box.x, box.y, box.width, std::max(box.height, piece.font.size)});
  }
  return !boxes.IsEmpty() && OnPage(std::move(boxes)).Bounds().Contains(at);
}

CaretPlaces::Place CaretPlaces::NearestTo(PointF at) const {
  struct Candidate {
    Place place;
    int line;
    float beyond, distance;
  };
  VectorPath all;
  std::vector<Candidate> candidates;
  for (const Run* run : RunsNear(at)) {
    for (const Place place : PlacesIn(*run)) {
      const Segment caret = SegmentIn(*run, place.position);
      // One figure for each caret, so that all go through toPage in one call and can be matched
      // with the candidates by their order.
      all.StartFigure();
      all.AddLine(caret.top, caret.bottom);
      candidates.push_back({place, run->line, 0, 0});
    }
  }
  all = OnPage(std::move(all));
  if (all.FigureCount() < static_cast<int>(candidates.size()))
    return candidates.empty() ? Place() : candidates.front().place;
  auto candidate = candidates.begin();
  for (const PathFigure& figure : all.Figures()) {
    if (candidate == candidates.end()) break;
    const PointF top = figure.points.front(), bottom = figure.points.back();
    candidate->beyond = Beyond(at, top, bottom);
    candidate->distance = DistanceTo(at, top, bottom);
    ++candidate;
  }
  // The line comes first: beside a short one the caret goes to its end, whatever lies nearer.
  const auto isNearer = [](const Candidate& a, const Candidate& b) {
    return std::abs(a.beyond - b.beyond) > kNear ? a.beyond < b.beyond : a.distance < b.distance;
  };
  if (candidates.empty()) return {};
  // A short line's end at beyond 0 and distance 80 wins over a caret at beyond 3 and distance 10.
  // Within the line found only distance counts, so small letters beside tall ones are still
  // reached from above.
  const int line = std::ranges::min_element(candidates, isNearer)->line;
  std::erase_if(candidates, [line](const Candidate& each) { return each.line != line; });
  return std::ranges::min_element(candidates, {}, &Candidate::distance)->place;
}

// --- Keys ---

float CaretPlaces::AlongLine(Place place) const {
  // RunAt must find a run here, which StepFrom makes sure of. In columns the caret lies flat, so y
  // tells how far it is; elsewhere the middle of a leaning one counts.
  const Segment caret = SegmentIn(*RunAt(place), place.position);
  return m_text.text.flow == TextFlow::Columns ? caret.top.y : (caret.top.x + caret.bottom.x) / 2;
}

CaretPlaces::Place CaretPlaces::LineStart(Place place) const {
  const Run* run = RunAt(place);
  while (run && run != &m_runs.front() && std::prev(run)->line == run->line) --run;
  return run ? Place{run->start} : Place();
}

// EndOf gives nothing where the last run ends in a blank and the next begins at once; for a run
// from 0 to 6 that leaves 5, before the blank. An empty run keeps its start.
CaretPlaces::Place CaretPlaces::LineEnd(Place place) const {
  const Run* run = RunAt(place);
  if (!run) return {};
  while (run != &m_runs.back() && std::next(run)->line == run->line) ++run;
  // Behind a blank at the line's end the next line begins.
  return EndOf(*run).value_or(Place{std::max(run->start, run->end - 1)});
}

CaretPlaces::Step CaretPlaces::StepToLine(Place place, int lines, std::optional<float>& goal) const {
  // Set only once, so that several steps through shorter lines keep aiming at the first place.
  if (!goal) goal = AlongLine(place);
  const int line = RunAt(place)->line + lines;
  std::optional<Place> nearest;
  const auto distance = [&](Place each) { return std::abs(AlongLine(each) - *goal); };
  for (const Run& run : m_runs) {
    if (run.line != line) continue;
    for (const Place each : PlacesIn(run))
      if (!nearest || distance(each) < distance(*nearest)) nearest = each;
  }
  return nearest ? Step{Step::Kind::To, *nearest} : Step{};
}

// Letters that run both ways are passed in the order in which they stand.
CaretPlaces::Step CaretPlaces::StepAside(Place place, bool toRight) const {
  const qsizetype position = place.position;
  const Run& run = Shaped(*RunAt(place));
  const auto runsLeft = [](const LetterPlace& letter) { return letter.end < letter.start; };
  // Where all letters run right, their order and their places agree, so Back or On is enough.
  if (!run.runsLeft && std::ranges::none_of(run.letters, runsLeft))
    return {toRight ? Step::Kind::On : Step::Kind::Back};
  const float from = PlaceIn(run, position);
  std::optional<qsizetype> nearest;
  const auto way = [&](qsizetype at) { return (PlaceIn(run, at) - from) * (toRight ? 1.f : -1.f); };
  // A place must be more than 1 unit away, so characters that share one are passed together: from
  // 10 among 0, 10, 10 and 20, right leads to 20.
  for (qsizetype at = run.start; at <= run.end; ++at)
    if (way(at) > 1 && (!nearest || way(at) < way(*nearest))) nearest = at;
  if (nearest) return {Step::Kind::To, {*nearest}};
  // Over the line's edge.
  const bool isBack = toRight == run.runsLeft;
  const qsizetype edge = isBack ? run.start : run.end;
  return {edge == position ? (isBack ? Step::Kind::Back : Step::Kind::On) : Step::Kind::To, {edge}};
}

CaretPlaces::Step CaretPlaces::StepFrom(Place place, Way way, std::optional<float>& goal) const {
  if (m_runs.empty()) return {};
  const bool isBack = way == Way::Left || way == Way::Up;
  const bool isAside = way == Way::Left || way == Way::Right;
  const Step letter{isBack ? Step::Kind::Back : Step::Kind::On};
  switch (m_text.text.flow) {
    case TextFlow::Arc:
      return letter;
    case TextFlow::Columns:
      // Columns follow one another to the left.
      return isAside ? StepToLine(place, isBack ? 1 : -1, goal) : letter;
    case TextFlow::Lines:
      return isAside ? StepAside(place, !isBack) : StepToLine(place, isBack ? -1 : 1, goal);
  }
  return {};
}
