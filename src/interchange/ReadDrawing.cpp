#include "interchange/ReadDrawing.h"

#include <QFile>
#include <QFileInfo>
#include <QObject>

#include "document/editing/Placing.h"
#include "interchange/MetafileReader.h"
#include "interchange/dxf/DxfReader.h"
#include "interchange/svg/SvgReader.h"
#include "platform/Measure.h"
#include "platform/PackedFile.h"

namespace {

constexpr qint64 kLargestFile = 100'000'000;

ReadDrawing ReadSvgFile(const QByteArray& file, QSizeF page) { return ReadSvg(Unpacked(file), page); }

constexpr DrawingFormat kFormats[] = {
    {"svg", "SVG Files", ReadSvgFile},  {"svgz", "Packed SVG Files", ReadSvgFile},
    {"dxf", "DXF Files", ReadDxf},      {"emf", "EMF Files", ReadMetafile},
    {"wmf", "WMF Files", ReadMetafile},
};

struct PartRow {
  DrawingPart part;
  const char* one;
  const char* several;
};
constexpr PartRow kParts[] = {
    {DrawingPart::Picture, "picture", "pictures"},
    {DrawingPart::Mask, "masked part", "masked parts"},
    {DrawingPart::Clip, "clip", "clips"},
    {DrawingPart::Filter, "filter", "filters"},
    {DrawingPart::Pattern, "pattern", "patterns"},
    {DrawingPart::LineGradient, "gradient of a line", "gradients of lines"},
    {DrawingPart::EllipticalGradient, "elliptical gradient", "elliptical gradients"},
    {DrawingPart::Gradient, "gradient", "gradients"},
    {DrawingPart::Dashes, "dashed line", "dashed lines"},
    {DrawingPart::SlantedLine, "slanted line", "slanted lines"},
    {DrawingPart::Blending, "blend mode", "blend modes"},
    {DrawingPart::Opacity, "transparent overlap", "transparent overlaps"},
    {DrawingPart::Text, "text", "texts"},
    {DrawingPart::Figure, "figure", "figures"},
    {DrawingPart::Layer, "layer", "layers"},
    {DrawingPart::Rest, "the rest of a drawing that is too large", "the rest of a drawing that is too large"},
};

QString PatternOf(const DrawingFormat& format) {
  const QString ending = QString::fromLatin1(format.ending);
  return QStringLiteral("*.%1 *.%2").arg(ending, ending.toUpper());
}

double LargestScale(QSizeF drawing, QSizeF page) {
  const double longest = std::max(drawing.width(), drawing.height());
  if (!(longest > 0)) return 1;
  const Point room = LargestOn({Truncate(page.width()), Truncate(page.height())});
  const double scale = std::min(room.x / std::max(drawing.width(), longest * 1e-6),
                                room.y / std::max(drawing.height(), longest * 1e-6));
  // Of a damaged file the numbers may be too large to be divided by.
  return scale > 0 ? scale : std::numeric_limits<double>::min();
}

void SayFitted(double times, DrawingNotes& notes) {
  const double factor = std::max(times, 1 / times);
  constexpr double kVisible = 1.005;
  if (!(factor >= kVisible)) return;
  const QString number =
      factor < 10 ? QString::number(std::round(100 * factor) / 100) : QString::number(factor, 'f', 0);
  notes.Say((times < 1 ? QObject::tr("Made %1 times smaller to fit the page.")
                       : QObject::tr("Made %1 times larger to fit the page."))
                .arg(number));
}

}  // namespace

void DrawingNotes::Add(const DrawingNotes& others) {
  for (const auto& [part, count] : others.m_leftOut) m_leftOut[part] += count;
  for (const auto& [part, count] : others.m_simplified) m_simplified[part] += count;
  m_sentences += others.m_sentences;
}

QString DrawingNotes::ListOf(const Counts& counts) {
  QStringList parts;
  for (const auto& [part, count] : counts) {
    const PartRow& row = *std::ranges::find(kParts, part, &PartRow::part);
    const QString name = QObject::tr(count == 1 ? row.one : row.several);
    parts += part == DrawingPart::Rest ? name : QStringLiteral("%1 %2").arg(QString::number(count), name);
  }
  return parts.join(QLatin1String(", "));
}

QString ListOfNames(const QStringList& names) {
  constexpr qsizetype kMost = 10;
  const QString first = names.mid(0, kMost).join(QLatin1String(", "));
  return names.size() <= kMost ? first : QObject::tr("%1 and %2 more").arg(first).arg(names.size() - kMost);
}

double ScaleOnPage(QSizeF drawing, double own, QSizeF page, DrawingNotes& notes) {
  constexpr double kMillimetre = kUnitsPerInch / 25.4;
  // Pages have whole sizes, sheets of paper don't.
  constexpr double kTolerance = 1;
  const double longest = std::max(drawing.width(), drawing.height());
  const bool hasRoom = own * drawing.width() <= page.width() + kTolerance &&
                       own * drawing.height() <= page.height() + kTolerance;
  const bool canBeSeen = own * longest >= kMillimetre || longest == 0;
  if (own > 0 && hasRoom && canBeSeen) return own;
  const double scale = LargestScale(drawing, page);
  if (own > 0)
    SayFitted(scale / own, notes);
  else if (longest > 0)
    notes.Say(QObject::tr("Fitted to the page, as the drawing doesn't tell its unit."));
  return scale;
}

const DrawingFormat* FindDrawingFormat(const QString& path) {
  const QString ending = QFileInfo(path).suffix();
  for (const DrawingFormat& format : kFormats)
    if (ending.compare(QLatin1String(format.ending), Qt::CaseInsensitive) == 0) return &format;
  return nullptr;
}

QString DrawingFilters() {
  QStringList all, filters;
  for (const DrawingFormat& format : kFormats) {
    all += PatternOf(format);
    filters += QStringLiteral("%1 (%2)").arg(QObject::tr(format.name), PatternOf(format));
  }
  filters.prepend(QStringLiteral("%1 (%2)").arg(QObject::tr("Drawings"), all.join(u' ')));
  return filters.join(QLatin1String(";;"));
}

ReadDrawing ReadDrawingFile(const QString& path, QSizeF page) {
  const DrawingFormat* format = FindDrawingFormat(path);
  if (!format) return {.error = QObject::tr("files with this ending are no drawings.")};
  // A pipe or a device would be read for ever.
  if (QFileInfo(path).exists() && !QFileInfo(path).isFile()) return {.error = QObject::tr("it is no file.")};
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) return {.error = file.errorString()};
  if (file.size() > kLargestFile) return {.error = QObject::tr("it is too large.")};
  ReadDrawing drawing = format->read(file.readAll(), page);
  if (drawing.error.isEmpty() && drawing.objects.empty()) {
    const QString held = drawing.notes.LeftOut();
    drawing.error = held.isEmpty() ? QObject::tr("it shows nothing that a page can hold.")
                                   : QObject::tr("it holds only what a page can't show: %1.").arg(held);
  }
  return drawing;
}
