#include "objects/table/outlines/OutlineNotation.h"

#include <charconv>
#include <cstring>

namespace {

// Reads one drawing and adds it piece by piece.
class NotationReader {
public:
  NotationReader(TableOutline& to, const char* notation, const RectF& box, bool isSolid)
      : m_to(to), m_at(notation), m_end(notation + std::strlen(notation)), m_box(box), m_isSolid(isSolid) {}

  void Read() {
    while (SkipBlanks()) Add(*m_at++);
  }

private:
  VectorPath& Path() { return m_isSolid ? m_to.solid : m_to.outline; }

  bool SkipBlanks() {
    while (m_at != m_end && *m_at == ' ') ++m_at;
    return m_at != m_end;
  }

  // A sum of terms such as 3W/4.
  float Length() {
    SkipBlanks();
    float sum = 0;
    do {
      float sign = 1;
      if (*m_at == '+' || *m_at == '-') sign = *m_at++ == '-' ? -1.f : 1.f;
      sum += sign * Term();
    } while (m_at != m_end && (*m_at == '+' || *m_at == '-'));
    return sum;
  }
  float Term() {
    float value = Number(1);
    if (m_at == m_end) return value;
    if (*m_at == 'W') value *= m_box.width;
    if (*m_at == 'H') value *= m_box.height;
    if (*m_at == 'D') value *= std::min(m_box.width, m_box.height);
    if (*m_at == 'W' || *m_at == 'H' || *m_at == 'D') ++m_at;
    if (m_at == m_end || *m_at != '/') return value;
    ++m_at;
    return value / Number(1);
  }
  float Number(float absent) {
    const auto [end, error] = std::from_chars(m_at, m_end, absent);
    if (error == std::errc()) m_at = end;
    return absent;
  }

  PointF Place() {
    const float x = m_box.x + Length();
    return {x, m_box.y + Length()};
  }
  RectF Box() {
    const PointF corner = Place();
    const float width = Length();
    return {corner.x, corner.y, width, Length()};
  }

  void LineTo(PointF to) {
    Path().AddLine(m_last, to);
    m_last = to;
  }

  void Add(char command) {
    switch (command) {
      case 'M':
        Path().StartFigure();
        m_last = m_first = Place();
        break;
      case 'L':
        LineTo(Place());
        break;
      case 'X':
        LineTo({m_box.x + Length(), m_last.y});
        break;
      case 'C': {
        const PointF control1 = Place(), control2 = Place(), to = Place();
        Path().AddBezier(m_last, control1, control2, to);
        m_last = to;
        break;
      }
      case 'A': {
        const RectF box = Box();
        const float start = Length();
        Path().AddArc(box, start, Length());
        m_last = Path().LastPoint();
        break;
      }
      case 'Z':
        Path().CloseFigure();
        m_last = m_first;
        break;
      case '|':
        Path().StartFigure();
        break;
      case 'E':
        Path().StartFigure();
        Path().AddEllipse(Box());
        break;
      case 'R':
        Path().StartFigure();
        Path().AddRectangle(Box());
        break;
      case 'T': {
        const PointF second{Length(), Length()};
        const PointF third{Length(), Length()};
        m_to.solid.AddPolygon(std::array{m_last, m_last + second, m_last + third});
        break;
      }
      case '*':
      case '=':
        m_isSolid = command == '*';
        Path().StartFigure();
        break;
      case '@': {
        const char* nameEnd = std::find(m_at, m_end, ' ');
        const std::string_view name(m_at, nameEnd);
        m_at = nameEnd;
        const RectF box = Box();
        if (const char* mark = FindOutlineMark(name)) NotationReader(m_to, mark, box, m_isSolid).Read();
        Path().StartFigure();
        break;
      }
      default:
        Q_ASSERT_X(false, "AddNotation", "no such command");
    }
  }

  TableOutline& m_to;
  const char* m_at;
  const char* const m_end;
  const RectF m_box;
  bool m_isSolid;
  PointF m_first;
  PointF m_last;
};

}  // namespace

void AddNotation(TableOutline& to, const char* notation, const RectF& box) {
  NotationReader(to, notation, box, false).Read();
}
