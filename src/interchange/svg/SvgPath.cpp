/*
 * Reads path data into the points and types of a VectorPath. Read takes letters and repeated
 * numbers in turn and hands them to Run, which reads a command's numbers and adds lines or cubic
 * curves; quadratic curves and arcs are turned into cubics. The commands share the current point,
 * the start of the figure and the last control point, so their order matters. At the first mistake
 * reading stops and what was drawn until then is kept.
 */
#include <numbers>

#include "interchange/svg/SvgValues.h"

namespace {

struct Place {
  double x = 0;
  double y = 0;
};

Place operator+(Place a, Place b) { return {a.x + b.x, a.y + b.y}; }
// As far beyond `centre`.
Place Mirrored(Place point, Place centre) { return {2 * centre.x - point.x, 2 * centre.y - point.y}; }

class PathReader {
public:
  explicit PathReader(QStringView data) : m_scanner(data) {}

  // Up to the first mistake.
  VectorPath Read() {
    QChar command;
    while (true) {
      const QStringView word = m_scanner.Word();
      if (word.isEmpty()) {
        // Numbers alone repeat the command; more pairs after a move are lines.
        if (command.isNull() || command.toUpper() == u'Z' || !Run(command)) break;
        continue;
      }
      // Nothing is drawn from nowhere.
      if (command.isNull() && word.front().toUpper() != u'M') break;
      // Closing and what follows may stand together.
      bool isGood = true;
      // In "zm" the figure is closed first, then m reads its numbers. After a failure the rest of
      // the word is left alone.
      for (const QChar letter : word) isGood = isGood && Run(command = letter);
      if (!isGood) break;
      // "M 0 0 10 0" thus moves to (0, 0) and draws a line to (10, 0).
      if (command.toUpper() == u'M') command = command == u'M' ? u'L' : u'l';
    }
    return VectorPath(std::move(m_points), std::move(m_types));
  }

private:
  bool Run(QChar command) {
    m_isRelative = command.isLower();
    // A smooth curve goes on from one of its own kind only, else it starts where the outline is.
    const Place cubicEnd = std::exchange(m_cubicControl, {}).value_or(m_at);
    const Place quadraticEnd = std::exchange(m_quadraticControl, {}).value_or(m_at);
    switch (command.toUpper().unicode()) {
      case u'M':
        return Move();
      case u'Z':
        return Close();
      case u'L':
        return TakePlace(m_a) && AddLine(m_a);
      case u'H':
        return TakeNumber(m_a.x, m_at.x) && AddLine({m_a.x, m_at.y});
      case u'V':
        return TakeNumber(m_a.y, m_at.y) && AddLine({m_at.x, m_a.y});
      case u'C':
        return TakePlace(m_a) && AddCubicFrom(m_a);
      case u'S':
        // At (10, 0) with the last control at (8, 3), the new curve leaves towards (12, -3).
        return AddCubicFrom(Mirrored(cubicEnd, m_at));
      case u'Q':
        return TakePlace(m_a) && TakePlace(m_b) && AddQuadratic(m_a, m_b);
      case u'T':
        m_a = Mirrored(quadraticEnd, m_at);
        return TakePlace(m_b) && AddQuadratic(m_a, m_b);
      case u'A':
        return Arc();
      default:
        return false;
    }
  }

  bool TakeNumber(double& value, double base) {
    const std::optional<double> number = m_scanner.Number();
    if (number) value = *number + (m_isRelative ? base : 0);
    return number.has_value();
  }
  // Relative numbers count from the current point, so a command must read all its places before it
  // adds any, as adding moves that point.
  bool TakePlace(Place& place) { return TakeNumber(place.x, m_at.x) && TakeNumber(place.y, m_at.y); }

  void Add(Place place, std::uint8_t type) {
    // Only the stored points are rounded to float; the current point stays double, so long runs of
    // relative steps don't gather the error.
    m_points.push_back({static_cast<float>(place.x), static_cast<float>(place.y)});
    m_types.push_back(type);
    m_at = place;
  }
  // After a closed figure the next one starts where that did.
  void OpenFigure() {
    // The start is written with the first thing drawn, so a move that nothing follows leaves no
    // point.
    if (!m_isOpen) Add(m_at, PathPoint::kStart);
    m_isOpen = true;
  }

  bool Move() {
    if (!TakePlace(m_a)) return false;
    m_at = m_start = m_a;
    m_isOpen = false;
    return true;
  }
  bool Close() {
    // The flag is added to the last point's type. A second Z finds no open figure and changes
    // nothing.
    if (m_isOpen && !m_types.empty()) m_types.back() |= PathPoint::kClosesFigure;
    m_isOpen = false;
    m_at = m_start;
    return true;
  }
  bool AddLine(Place to) {
    OpenFigure();
    Add(to, PathPoint::kLine);
    return true;
  }
  void AddCubic(Place first, Place second, Place to) {
    OpenFigure();
    for (const Place place : {first, second, to}) Add(place, PathPoint::kBezier);
  }
  bool AddCubicFrom(Place first) {
    if (!TakePlace(m_b) || !TakePlace(m_c)) return false;
    AddCubic(first, m_b, m_c);
    m_cubicControl = m_b;
    return true;
  }
  bool AddQuadratic(Place control, Place to) {
    const auto towards = [&](Place end) {
      // A cubic equals the quadratic when its controls lie two thirds of the way to the single
      // one: from (0, 0) over (3, 3) to (6, 0) they are (2, 2) and (4, 2).
      return Place{end.x + (control.x - end.x) * 2 / 3, end.y + (control.y - end.y) * 2 / 3};
    };
    AddCubic(towards(m_at), towards(to), to);
    m_quadraticControl = control;
    return true;
  }

  bool Arc() {
    const std::optional<double> rx = m_scanner.Number(), ry = m_scanner.Number(), turn = m_scanner.Number();
    const std::optional<bool> isLarge = m_scanner.Flag(), isClockwise = m_scanner.Flag();
    if (!rx || !ry || !turn || !isLarge || !isClockwise || !TakePlace(m_a)) return false;
    AddArc(std::abs(*rx), std::abs(*ry), *turn * std::numbers::pi / 180, *isLarge, *isClockwise, m_a);
    return true;
  }

  // Reckoned on the unit circle that the turned ellipse is drawn from.
  void AddArc(double rx, double ry, double turn, bool isLarge, bool isClockwise, Place to) {
    // Half the way from the end to the start; turned back and divided by the radii, it is the
    // start as seen from the chord's middle.
    const double dx = (m_at.x - to.x) / 2, dy = (m_at.y - to.y) / 2;
    if (dx == 0 && dy == 0) return;
    if (rx == 0 || ry == 0) {
      AddLine(to);
      return;
    }
    const double cosine = std::cos(turn), sine = std::sin(turn);
    double x = (cosine * dx + sine * dy) / rx, y = (cosine * dy - sine * dx) / ry;
    // Too small an ellipse grows until it reaches both ends.
    const double reach = std::hypot(x, y);
    // Ends 4 apart with radii of 1 give a reach of 2, so both radii become 2 and the chord is a
    // diameter.
    if (reach > 1) {
      rx *= reach;
      ry *= reach;
      x /= reach;
      y /= reach;
    }
    const double square = x * x + y * y;
    // Two circles pass through both ends, and the flags choose the side of the chord. The maximum
    // keeps rounding from making the root's argument negative.
    const double offset = std::sqrt(std::max(0.0, 1 / square - 1)) * (isLarge == isClockwise ? -1 : 1);
    const Place centre{offset * y, -offset * x};
    const double first = std::atan2(y - centre.y, x - centre.x);
    double sweep = std::atan2(-y - centre.y, -x - centre.x) - first;
    // The difference of two angles may run the wrong way round; a full turn more or less gives it
    // the sign of the wanted direction.
    if (isClockwise && sweep < 0) sweep += 2 * std::numbers::pi;
    if (!isClockwise && sweep > 0) sweep -= 2 * std::numbers::pi;

    // Taken before any curve is added, since that moves the current point.
    const Place middle{(m_at.x + to.x) / 2, (m_at.y + to.y) / 2};
    const auto onPage = [&](double u, double v) {
      const double across = (u + centre.x) * rx, down = (v + centre.y) * ry;
      return middle + Place{cosine * across - sine * down, sine * across + cosine * down};
    };
    // Pieces span at most a quarter turn, where a cubic stays close to the circle. The small
    // amount taken off keeps a rounded half turn at two pieces instead of three.
    const int pieces = std::max(1, Truncate(std::ceil(std::abs(sweep) / (std::numbers::pi / 2) - 1e-9)));
    // The arm has the sign of the step, so the same formula serves both directions.
    const double step = sweep / pieces, arm = 4.0 / 3 * std::tan(step / 4);
    for (int i = 0; i < pieces; ++i) {
      const double a = first + i * step, b = a + step;
      // The last piece ends on the given point itself, free of rounding, so the next command
      // starts exactly there.
      const Place end = i + 1 == pieces ? to : onPage(std::cos(b), std::sin(b));
      AddCubic(onPage(std::cos(a) - arm * std::sin(a), std::sin(a) + arm * std::cos(a)),
               onPage(std::cos(b) + arm * std::sin(b), std::sin(b) - arm * std::cos(b)), end);
    }
  }

  SvgScanner m_scanner;
  std::vector<PointF> m_points;
  std::vector<std::uint8_t> m_types;
  Place m_at, m_start;
  Place m_a, m_b, m_c;  // what the command at work has read
  std::optional<Place> m_cubicControl, m_quadraticControl;
  bool m_isRelative = false;
  bool m_isOpen = false;
};

}  // namespace

VectorPath ParseSvgPath(QStringView data) { return PathReader(data).Read(); }
