#include "document/editing/MeshOutlines.h"

#include <QObject>

#include "platform/PathBooleans.h"
#include "platform/PathFigures.h"

namespace {

constexpr float kNoLength = 0.001f;

std::vector<VectorPath> FiguresOf(const VectorPath& path) {
  std::vector<VectorPath> figures;
  for (const PathFigure& figure : path.Figures()) {
    figures.emplace_back(figure, path.Rule());
    figures.back().CloseAllFigures();
  }
  return figures;
}

// A difference of that much is rounding.
bool IsNothing(double area, double whole) { return area <= std::max(0.5, 0.001 * whole); }

// What they enclose would take minutes to find, and have more points than a mesh.
bool CrossesItselfAgainAndAgain(VectorPath path) {
  constexpr int kMostMeetings = 50'000;
  path.Flatten();
  return CountMeetings(Polylines(path), kMostMeetings) == kMostMeetings;
}

// The figure that by itself covers what the path does: the others are lines within. Null when there is none.
const VectorPath* WholeFigure(const std::vector<VectorPath>& figures, const VectorPath& path) {
  const double whole = PathArea(path);
  for (const VectorPath& figure : figures)
    if (IsNothing(std::abs(PathArea(figure) - whole), whole) &&
        IsNothing(PathArea(CombinePaths(path, figure, PathOperation::Exclude)), whole))
      return &figure;
  return nullptr;
}

bool HasHole(const VectorPath& path) {
  VectorPath filled = path;
  filled = CombinePaths(filled, {}, PathOperation::Unite);
  const double area = PathArea(filled);
  const std::vector<VectorPath> figures = FiguresOf(filled);
  return !IsNothing(PathArea(UnitePaths(figures)) - area, area);
}

// Straight lines become two curves each, so that their middles can be moved.
void AddLine(std::vector<PointF>& chain, PointF to) {
  constexpr float kFirst = 0.35f, kSecond = 0.65f;
  const PointF from = chain.back(), middle = Between(from, to, 0.5f);
  if (Distance(from, to) < kNoLength) return;
  chain.insert(chain.end(), {Between(from, middle, kFirst), Between(from, middle, kSecond), middle,
                             Between(middle, to, kFirst), Between(middle, to, kSecond), to});
}

std::vector<PointF> ChainOf(const VectorPath& figure) {
  std::vector<PointF> chain{figure.Points().front()};
  for (const Segment& segment : figure.Segments()) {
    const float way = Distance(segment.from, segment.control1) +
                      Distance(segment.control1, segment.control2) + Distance(segment.control2, segment.to);
    if (!segment.isCurve)
      AddLine(chain, segment.to);
    else if (way >= kNoLength)
      chain.insert(chain.end(), {segment.control1, segment.control2, segment.to});
  }
  AddLine(chain, chain.front());
  chain.back() = chain.front();
  return chain;
}

}  // namespace

QString TooManyPointsForMesh() {
  return QObject::tr("The outline has too many points for a mesh fill. Delete some of them first.");
}

OutlineForMesh FindOutlineForMesh(const VectorPath& path) {
  const auto refuse = [](const char* reason) { return OutlineForMesh{{}, QObject::tr(reason)}; };
  constexpr const char* kParts = "An object of separate parts can't become a mesh fill.";
  if (CrossesItselfAgainAndAgain(path)) return {{}, TooManyPointsForMesh()};
  if (path.IsEmpty() || PathArea(path) < 1) return refuse("There is no area to fill.");
  std::vector<VectorPath> figures = FiguresOf(path);
  const VectorPath* whole = figures.size() == 1 ? &figures.front() : WholeFigure(figures, path);
  if (!whole) {
    // Faces side by side have one line around them all.
    figures = FiguresOf(CombinePaths(path, {}, PathOperation::Unite));
    if (figures.size() != 1)
      return refuse(HasHole(path) ? "An object with a hole can't become a mesh fill." : kParts);
    whole = &figures.front();
  }
  std::vector<PointF> chain = ChainOf(*whole);
  if (chain.size() > MeshOutline::kMostPoints) return {{}, TooManyPointsForMesh()};
  MeshOutline outline(std::move(chain));
  // Parts that meet in a point run round it both ways.
  if (outline.IsEmpty() || std::abs(outline.Turn()) < 1) return refuse(kParts);
  if (outline.Turn() < 0) outline.Reverse();
  return {std::move(outline), {}};
}
