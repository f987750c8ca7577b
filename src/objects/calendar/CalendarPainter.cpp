#include "objects/calendar/CalendarPainter.h"

#include <cmath>
#include <numeric>

#include <QTextBoundaryFinder>

#include "objects/base/FillPainter.h"
#include "objects/calendar/CalendarDates.h"

namespace {

constexpr float kCorner = 5, kSide = 6;
// Between day numbers in the corners of their cells and the lines.
constexpr float kDayMargin = 3;
constexpr TextFormat kCentred{TextAlign::Centre, TextAlign::Centre, false};

// Rows 0 and 1 hold the title, row 2 the weekdays, the six others the weeks.
constexpr int kRows = 9, kWeekdayRow = 2, kFirstWeekRow = 3;

// What belongs to one letter stays with it.
QString FirstLetters(const QString& text, qsizetype count) {
  QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
  for (qsizetype i = 0; i < count && letters.toNextBoundary() >= 0; ++i) {
  }
  return letters.position() < 0 ? text : text.left(letters.position());
}

class CalendarPainter {
public:
  CalendarPainter(const CCalendarObject& calendar, Canvas& canvas)
      : m_calendar(calendar), m_canvas(canvas), m_frame(ToFloat(calendar.m_rect)) {
    // Months that stand side by side without lines need some room between them.
    if (!IsGrid()) m_side = std::min(kSide, m_frame.width / 20);
  }

  void Paint() {
    PaintBackground();
    PaintTitle();
    PaintWeekdays();
    PaintDays();
  }

private:
  // Edges of rows and columns are whole, so that lines and bars are sharp.
  float Row(int row) const {
    return std::round(m_frame.y + m_frame.height * static_cast<float>(row) / kRows);
  }
  float Column(int column) const {
    return std::round(m_frame.x + m_side +
                      (m_frame.width - 2 * m_side) * static_cast<float>(column) / kWeekdays);
  }
  RectF Cell(int column, int row) const {
    return {Column(column), Row(row), Column(column + 1) - Column(column), Row(row + 1) - Row(row)};
  }
  bool IsGrid() const { return m_calendar.IsGrid(); }
  // Of the frame, from that height down.
  RectF Below(float top) const { return {m_frame.x, top, m_frame.width, m_frame.Bottom() - top}; }

  template <class Use>
  void ForEachDay(Use use) const {
    int place = m_calendar.FirstColumn();
    for (int day = 1; day <= GetDaysInMonth(m_calendar.year, m_calendar.month); ++day, ++place)
      use(day, Cell(place % kWeekdays, kFirstWeekRow + place / kWeekdays));
  }

  void PaintBackground();
  VectorPath GridLines() const;
  Brush FrameBrush() const;
  void PaintTitleBar();
  void PaintTitle();
  QStringList FittingHeadings(Font& font) const;
  void PaintWeekdays();
  void PaintDays();
  void DrawText(const QString& text, const Font& font, ColorRef color, const RectF& box,
                TextFormat format = kCentred) {
    m_canvas.DrawText(text, font, box, SolidBrush{ToArgb(color)}, format);
  }

  const CCalendarObject& m_calendar;
  Canvas& m_canvas;
  const RectF m_frame;
  float m_side = 0;
};

VectorPath CalendarPainter::GridLines() const {
  const int first = m_calendar.monthTitleOutsideGrid ? kWeekdayRow : 0;
  VectorPath lines;
  lines.AddRectangle(Below(Row(first)));
  const auto addLine = [&](PointF from, PointF to) {
    lines.StartFigure();
    lines.AddLine(from, to);
  };
  for (int row = std::max(first + 1, kWeekdayRow); row < kRows; ++row)
    addLine({m_frame.x, Row(row)}, {m_frame.Right(), Row(row)});
  for (int column = 1; column < kWeekdays; ++column)
    addLine({Column(column), Row(kWeekdayRow)}, {Column(column), m_frame.Bottom()});
  return lines;
}

// From top to bottom. The third and fourth variant have a middle of their own.
Brush CalendarPainter::FrameBrush() const {
  const CCalendarObject& calendar = m_calendar;
  if (calendar.m_fillKind != FillKind::LinearGradient) return FillBrush(calendar);
  Argb top = ToArgb(calendar.m_secondColor, calendar.m_secondAlpha);
  Argb bottom = ToArgb(calendar.m_fillColor, calendar.m_fillAlpha);
  const int variant = calendar.m_gradientStyle;
  if (variant == 2 || variant == 4) std::swap(top, bottom);
  std::vector<GradientStop> stops{{0, top}, {1, bottom}};
  if (variant == 3 || variant == 4) {
    const float weight = static_cast<float>(calendar.m_gradientMidBlend) / 100;
    stops.insert(stops.begin() + 1,
                 {std::clamp(static_cast<float>(calendar.m_gradientMidPoint) / 100, 0.01f, 0.99f),
                  MixColours(top, bottom, variant == 4 ? 1 - weight : weight)});
  }
  LinearGradientBrush brush(m_frame, 90, stops);
  brush.gammaCorrected = true;
  return brush;
}

void CalendarPainter::PaintBackground() {
  const bool hasFrame = m_calendar.HasFrame();
  VectorPath outline;
  if (IsGrid())
    outline.AddRectangle(Below(Row(kWeekdayRow)));
  else
    m_calendar.AddShapePath(outline, m_frame);
  if (hasFrame && m_calendar.m_fillOn && m_calendar.m_fillKind != FillKind::None)
    FillOutline(m_canvas, m_calendar, outline, FrameBrush());
  if (m_calendar.HasTitleBar()) PaintTitleBar();
  if (!m_calendar.weekdayBarTransparent) {
    const float inset = hasFrame ? 0 : m_side;
    m_canvas.Fill(RectF{m_frame.x + inset, Row(kWeekdayRow), m_frame.width - 2 * inset,
                        Row(kFirstWeekRow) - Row(kWeekdayRow)},
                  SolidBrush{ToArgb(m_calendar.weekdayBarColor)});
  }
  if (!m_calendar.holidayAsFontColor)
    ForEachDay([&](int day, const RectF& cell) {
      if (m_calendar.IsHoliday(day)) m_canvas.Fill(cell, SolidBrush{ToArgb(m_calendar.holidayColor)});
    });
  if (!hasFrame || m_calendar.m_noOutline) return;
  Pen pen(ToArgb(m_calendar.m_outlineColor), m_calendar.m_outlineWidth);
  pen.join = LineJoin::Round;
  m_canvas.Stroke(IsGrid() ? GridLines() : outline, pen);
}

void CalendarPainter::PaintTitleBar() {
  const float bottom = Row(kWeekdayRow);
  const RectF bar{m_frame.x, m_frame.y, m_frame.width, bottom - m_frame.y};
  VectorPath path;
  if (m_calendar.frameStyle == CalendarFrameStyle::RoundRectangle) {
    path.AddArc({bar.x, bar.y, 2 * kCorner, 2 * kCorner}, 180, 90);
    path.AddArc({bar.Right() - 2 * kCorner, bar.y, 2 * kCorner, 2 * kCorner}, 270, 90);
    path.AddLine({bar.Right(), bottom}, {bar.x, bottom});
    path.CloseFigure();
  } else {
    path.AddRectangle(bar);
  }
  m_canvas.Fill(path, SolidBrush{ToArgb(m_calendar.monthTitleBarColor)});
}

void CalendarPainter::PaintTitle() {
  const Font font = ToFont(m_calendar.monthTitleLetters);
  QString title = m_calendar.MonthName();
  if (m_calendar.titleWithYear) title += QStringLiteral(" %1").arg(m_calendar.year);
  DrawText(title, font, m_calendar.monthTitleLetters.m_color,
           {m_frame.x, m_frame.y, m_frame.width, Row(kWeekdayRow) - m_frame.y});
}

// Where one is wider than its column, all are written smaller, as far as they can be read, or cut.
QStringList CalendarPainter::FittingHeadings(Font& font) const {
  // Those of a pocket card are small already.
  const float smallest = std::min(6.0f, 0.6f * font.size);
  const QStringList names = m_calendar.WeekdayHeadings();
  const float column = Column(1) - Column(0);
  const auto longest = std::ranges::max(names, {}, [](const QString& name) { return name.size(); }).size();
  std::vector<qsizetype> lengths{longest, 3, 1};
  if (m_calendar.HasOwnWeekdayNames()) {
    lengths.resize(static_cast<size_t>(longest));
    std::iota(lengths.rbegin(), lengths.rend(), 1);
  } else {
    lengths.erase(lengths.begin(), lengths.end() - 1 - static_cast<int>(m_calendar.weekdayNameForm));
  }
  QStringList headings;
  for (const qsizetype length : lengths) {
    headings.clear();
    for (const QString& name : names) headings += FirstLetters(name, length);
    float widest = 0;
    for (const QString& name : headings) widest = std::max(widest, MeasureText(font, name).width);
    // A third of an em lies beside the letters; small ones need it between them.
    if (widest <= column + font.size / 3) break;
    const float size = font.size * column / widest;
    const bool isCut = m_calendar.HasOwnWeekdayNames() && length < longest;
    if (isCut || length == 1 || size < smallest) continue;
    font.size = size;
    break;
  }
  return headings;
}

void CalendarPainter::PaintWeekdays() {
  Font font = ToFont(m_calendar.weekdayLetters);
  const QStringList headings = FittingHeadings(font);
  for (int column = 0; column < kWeekdays; ++column)
    DrawText(headings[column], font, m_calendar.weekdayLetters.m_color, Cell(column, kWeekdayRow));
}

void CalendarPainter::PaintDays() {
  const Font font = ToFont(m_calendar.dayLetters);
  Font holidayFont = font;
  holidayFont.bold = true;
  const bool isInCorner = IsGrid() && m_calendar.dayTextUpLeft;
  const TextFormat format = isInCorner ? TextFormat{.wrap = false} : kCentred;
  const float lineHeight = MeasureText(font, QStringLiteral("0")).height;
  ForEachDay([&](int day, RectF cell) {
    if (isInCorner) cell = cell.MovedBy(kDayMargin, std::clamp(cell.height - lineHeight, 0.0f, kDayMargin));
    const bool isColored = m_calendar.holidayAsFontColor && m_calendar.IsHoliday(day);
    DrawText(QString::number(day), isColored ? holidayFont : font, m_calendar.DayColor(day), cell, format);
  });
}

}  // namespace

void CCalendarObject::AddShapePath(VectorPath& path, const RectF& box) const {
  if (frameStyle != CalendarFrameStyle::RoundRectangle) {
    path.AddRectangle(box);
    return;
  }
  const float side = std::min({2 * kCorner, box.width, box.height});
  path.AddArc({box.x, box.y, side, side}, 180, 90);
  path.AddArc({box.Right() - side, box.y, side, side}, 270, 90);
  path.AddArc({box.Right() - side, box.Bottom() - side, side, side}, 0, 90);
  path.AddArc({box.x, box.Bottom() - side, side, side}, 90, 90);
  path.CloseFigure();
}

void PaintCalendar(const CCalendarObject& calendar, Canvas& canvas) {
  CalendarPainter(calendar, canvas).Paint();
}
