#include "objects/text/CaretPlaces.h"

#include "platform/TextLayout.h"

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
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format, true);
  QTransform turn;
  if (piece.angle != 0)
    turn.translate(piece.box.x, piece.box.y).rotate(piece.angle).translate(-piece.box.x, -piece.box.y);
  int line = m_runs.empty() ? 0 : m_runs.back().line + (piece.line != m_pieceLine);
  m_pieceLine = piece.line;
  for (const TextLayout::Placed& placed : layout.Lines()) {
    const qsizetype first = std::clamp(placed.line->start - piece.lead, qsizetype(0), piece.count),
                    last = std::clamp(placed.line->end - piece.lead, first, piece.count);
    const auto letters = placed.line->letters.begin() + (first + piece.lead - placed.line->start);
    const auto baseline = static_cast<float>(layout.Text()->baseline);
    m_runs.push_back({.start = piece.start + first,
                      .end = piece.start + last,
                      .line = line++,
                      .runsLeft = placed.line->runsLeft,
                      .letters = {letters, letters + (last - first)},
                      .top = -baseline,
                      .bottom = static_cast<float>(layout.Text()->lineHeight) - baseline,
                      .toText = placed.toPage * turn});
  }
}

// A letter of a column that itself stands upright: the caret lies above or below it.
void CaretPlaces::AddUpright(const TextPiece& piece) {
  const int line = m_runs.empty() ? 0 : m_runs.back().line + (piece.line != m_pieceLine);
  m_pieceLine = piece.line;
  Run run{.start = piece.start, .end = piece.start + piece.count, .line = line, .bottom = piece.box.width};
  run.letters.assign(static_cast<size_t>(piece.count), {piece.font.size, piece.font.size});
  if (!run.letters.empty()) run.letters.front().start = 0;
  run.toText.translate(piece.box.Right(), piece.box.y).rotate(90);
  m_runs.push_back(std::move(run));
}

VectorPath CaretPlaces::OnPage(VectorPath path) const {
  if (m_text.toPage && !path.IsEmpty()) m_text.toPage(path);
  return path;
}

// --- Places ---

const CaretPlaces::Run* CaretPlaces::RunAt(qsizetype position) const {
  const auto next = std::ranges::upper_bound(m_runs, position, {}, [](const Run& run) { return run.start; });
  return m_runs.empty() ? nullptr : next == m_runs.begin() ? &m_runs.front() : &*std::prev(next);
}

float CaretPlaces::PlaceIn(const Run& run, qsizetype position) {
  if (run.letters.empty()) return 0;
  const qsizetype before = std::clamp(position, run.start, run.end) - run.start;
  return before == 0 ? run.letters.front().start : run.letters[static_cast<size_t>(before) - 1].end;
}

CaretPlaces::Segment CaretPlaces::SegmentIn(const Run& run, qsizetype position) {
  const float x = PlaceIn(run, position);
  const auto map = [&](float y) {
    const QPointF at = run.toText.map(QPointF(x, y));
    return PointF{static_cast<float>(at.x()), static_cast<float>(at.y())};
  };
  return {map(run.top), map(run.bottom)};
}

VectorPath CaretPlaces::CaretAt(qsizetype position) const {
  VectorPath path;
  const Run* run = RunAt(position);
  if (!run) return path;
  const Segment caret = SegmentIn(*run, position);
  path.AddLine(caret.top, caret.bottom);
  return OnPage(std::move(path));
}

VectorPath CaretPlaces::Rectangles(qsizetype from, qsizetype to, bool isUnderline) const {
  VectorPath path;
  const auto add = [&](const Run& run, float left, float right) {
    const float height = run.bottom - run.top;
    const float top = isUnderline ? run.bottom - height / 12 : run.top;
    const QPolygonF corners =
        run.toText.map(QPolygonF({{left, top}, {right, top}, {right, run.bottom}, {left, run.bottom}}));
    std::array<PointF, 4> points;
    for (int i = 0; i < 4; ++i)
      points[static_cast<size_t>(i)] = {static_cast<float>(corners[i].x()),
                                        static_cast<float>(corners[i].y())};
    path.AddPolygon(points);
  };
  for (const Run& run : m_runs) {
    const qsizetype first = std::max(from, run.start), last = std::min(to, run.end);
    std::vector<std::pair<float, float>> spans;
    for (qsizetype i = first; i < last; ++i) {
      const LetterPlace& letter = run.letters[static_cast<size_t>(i - run.start)];
      spans.emplace_back(std::min(letter.start, letter.end), std::max(letter.start, letter.end));
    }
    std::ranges::sort(spans);
    for (size_t i = 0; i < spans.size();) {
      const float left = spans[i].first;
      float right = spans[i].second;
      for (++i; i < spans.size() && spans[i].first <= right + kNear; ++i)
        right = std::max(right, spans[i].second);
      add(run, left, right);
    }
  }
  path.SetRule(FillRule::Winding);
  return OnPage(std::move(path));
}

VectorPath CaretPlaces::AreaOf(qsizetype from, qsizetype to) const { return Rectangles(from, to, false); }
VectorPath CaretPlaces::UnderlineOf(qsizetype from, qsizetype to) const { return Rectangles(from, to, true); }

qsizetype CaretPlaces::NearestTo(PointF at) const {
  struct Candidate {
    qsizetype position;
    int line;
    float beyond, distance;
  };
  VectorPath all;
  std::vector<Candidate> candidates;
  for (const Run& run : m_runs) {
    for (qsizetype position = run.start; position <= run.end; ++position) {
      // It would stand on the next line.
      if (RunAt(position) != &run) continue;
      const Segment caret = SegmentIn(run, position);
      all.StartFigure();
      all.AddLine(caret.top, caret.bottom);
      candidates.push_back({position, run.line, 0, 0});
    }
  }
  all = OnPage(std::move(all));
  if (all.FigureCount() < static_cast<int>(candidates.size()))
    return candidates.empty() ? 0 : candidates.front().position;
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
  if (candidates.empty()) return 0;
  const int line = std::ranges::min_element(candidates, isNearer)->line;
  std::erase_if(candidates, [line](const Candidate& each) { return each.line != line; });
  return std::ranges::min_element(candidates, {}, &Candidate::distance)->position;
}

// --- Keys ---

float CaretPlaces::AlongLine(qsizetype position) const {
  const Segment caret = SegmentIn(*RunAt(position), position);
  return m_text.text.flow == TextFlow::Columns ? caret.top.y : (caret.top.x + caret.bottom.x) / 2;
}

qsizetype CaretPlaces::LineStart(qsizetype position) const {
  const Run* run = RunAt(position);
  while (run && run != &m_runs.front() && std::prev(run)->line == run->line) --run;
  return run ? run->start : 0;
}

qsizetype CaretPlaces::LineEnd(qsizetype position) const {
  const Run* run = RunAt(position);
  if (!run) return 0;
  while (run != &m_runs.back() && std::next(run)->line == run->line) ++run;
  // The place behind the last letter may already be that before the next line.
  const bool isShared = run != &m_runs.back() && std::next(run)->start == run->end && run->end > run->start;
  return isShared ? run->end - 1 : run->end;
}

CaretPlaces::Step CaretPlaces::StepToLine(qsizetype position, int lines, std::optional<float>& goal) const {
  if (!goal) goal = AlongLine(position);
  const int line = RunAt(position)->line + lines;
  std::optional<qsizetype> nearest;
  for (const Run& run : m_runs) {
    if (run.line != line) continue;
    for (qsizetype at = run.start; at <= run.end; ++at)
      if (RunAt(at) == &run &&
          (!nearest || std::abs(AlongLine(at) - *goal) < std::abs(AlongLine(*nearest) - *goal)))
        nearest = at;
  }
  return nearest ? Step{Step::Kind::To, *nearest} : Step{};
}

// Letters that run both ways are passed in the order in which they stand.
CaretPlaces::Step CaretPlaces::StepAside(qsizetype position, bool toRight) const {
  const Run& run = *RunAt(position);
  const auto runsLeft = [](const LetterPlace& letter) { return letter.end < letter.start; };
  if (!run.runsLeft && std::ranges::none_of(run.letters, runsLeft))
    return {toRight ? Step::Kind::On : Step::Kind::Back};
  const float from = PlaceIn(run, position);
  std::optional<qsizetype> nearest;
  const auto way = [&](qsizetype at) { return (PlaceIn(run, at) - from) * (toRight ? 1.f : -1.f); };
  for (qsizetype at = run.start; at <= run.end; ++at)
    if (way(at) > 1 && (!nearest || way(at) < way(*nearest))) nearest = at;
  if (nearest) return {Step::Kind::To, *nearest};
  // Over the line's edge.
  const bool isBack = toRight == run.runsLeft;
  const qsizetype edge = isBack ? run.start : run.end;
  return {edge == position ? (isBack ? Step::Kind::Back : Step::Kind::On) : Step::Kind::To, edge};
}

CaretPlaces::Step CaretPlaces::StepFrom(qsizetype position, Way way, std::optional<float>& goal) const {
  if (m_runs.empty()) return {};
  const bool isBack = way == Way::Left || way == Way::Up;
  const bool isAside = way == Way::Left || way == Way::Right;
  const Step letter{isBack ? Step::Kind::Back : Step::Kind::On};
  switch (m_text.text.flow) {
    case TextFlow::Arc:
      return letter;
    case TextFlow::Columns:
      // Columns follow one another to the left.
      return isAside ? StepToLine(position, isBack ? 1 : -1, goal) : letter;
    case TextFlow::Lines:
      return isAside ? StepAside(position, !isBack) : StepToLine(position, isBack ? -1 : 1, goal);
  }
  return {};
}
