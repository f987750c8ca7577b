#include "interchange/dxf/DxfLabels.h"

#include <numbers>

#include "interchange/dxf/DxfText.h"

namespace {

double Length(QPointF way) { return std::hypot(way.x(), way.y()); }

QPointF Direction(double degrees) {
  const double angle = std::remainder(degrees, 360) * std::numbers::pi / 180;
  return {std::cos(angle), std::sin(angle)};
}

QPointF Up(QPointF way) { return {-way.y(), way.x()}; }

Font Joined(Font style, const std::optional<Font>& own) {
  if (!own) return style;
  if (!own->face.isEmpty()) return *own;
  style.underline = own->underline;
  return style;
}

TextAlign Opposite(TextAlign align) {
  return align == TextAlign::Near ? TextAlign::Far : align == TextAlign::Far ? TextAlign::Near : align;
}

std::optional<DxfLabel> LabelOf(const DxfWords& words, const DxfEntity& entity, const DxfFile& file) {
  if (words.text.trimmed().isEmpty()) return {};
  DxfLabel label{.text = words.text, .font = Joined(DxfFontOf(entity.Text(7), file), words.font)};
  label.height = words.height > 0 ? words.height : entity.Number(40, 1);
  return label;
}

}  // namespace

std::optional<DxfLabel> DxfLineLabel(const DxfEntity& entity, const DxfFile& file) {
  std::optional<DxfLabel> label = LabelOf(DxfLineWords(entity.Text(1)), entity, file);
  if (!label) return {};
  enum { kCentre = 1, kRight = 2, kStretched = 3, kMiddle = 4, kFitted = 5 };
  const int across = entity.Whole(72), down = entity.Whole(entity.type == QLatin1String("TEXT") ? 73 : 74);
  label->way = Direction(entity.Number(50));
  label->at = entity.Place(10);
  const bool isBetweenPoints = across == kStretched || across == kFitted;
  if ((across == 0 && down == 0) || !entity.Has(11) || isBetweenPoints) return label;
  label->align = across == kCentre || across == kMiddle ? TextAlign::Centre
                 : across == kRight                     ? TextAlign::Far
                                                        : TextAlign::Near;
  // From the top, the middle or the bottom of the capitals.
  const double above = down == 3 ? 1 : down == 2 || across == kMiddle ? 0.5 : 0;
  label->at = entity.Place(11) - Up(label->way) * (above * label->height);
  return label;
}

std::optional<DxfLabel> DxfParagraphLabel(const DxfEntity& entity, const DxfFile& file) {
  std::optional<DxfLabel> label = LabelOf(DxfParagraphWords(entity), entity, file);
  if (!label) return {};
  label->lineHeight = label->height * 5 / 3 * std::clamp(entity.Number(44, 1), 0.25, 4.0);
  label->width = std::max(entity.Number(41), 0.0);
  label->way = Direction(entity.Number(50));
  if (const QPointF way = entity.Place(11); entity.Has(11) && Length(way) > 0) label->way = way / Length(way);
  // 1 to 9: from the top left to the bottom right.
  const int attachment = std::clamp(entity.Whole(71, 1), 1, 9) - 1;
  constexpr TextAlign kAligns[] = {TextAlign::Near, TextAlign::Centre, TextAlign::Far};
  label->align = kAligns[attachment % 3];
  label->line = kAligns[attachment / 3];
  label->at = entity.Place(10) - Up(label->way) * (label->height * (1 - attachment / 3 * 0.5));
  return label;
}

DxfLabel PlacedLabel(DxfLabel label, const QTransform& place) {
  const QPointF at = place.map(label.at);
  const QPointF right = place.map(label.at + label.way) - at, up = place.map(label.at + Up(label.way)) - at;
  label.at = at;
  label.height *= Length(up);
  label.lineHeight *= Length(up);
  label.width *= Length(right);
  if (Length(right) > 0) label.way = right / Length(right);
  // Words of a mirrored block stand where they were, but can be read.
  if (place.determinant() >= 0) return label;
  if (up.y() >= -1e-6 * Length(up)) {
    label.way = -label.way;
    label.align = Opposite(label.align);
  } else {
    if (Length(up) > 0) label.at += up * (label.height / Length(up));
    label.line = Opposite(label.line);
  }
  return label;
}

std::optional<DxfDimension> DxfStraightDimension(const DxfEntity& entity) {
  constexpr int kKind = 7, kTurned = 0, kAligned = 1;
  const int kind = entity.Whole(70) & kKind;
  if ((kind != kTurned && kind != kAligned) || !entity.Has(13) || !entity.Has(14)) return {};
  DxfDimension dimension{entity.Place(13), entity.Place(14), entity.Place(10), {}, {}};
  const QPointF between = dimension.to - dimension.from;
  dimension.way = kind == kTurned ? Direction(entity.Number(50)) : between / std::max(Length(between), 1e-12);
  const double length = std::abs(QPointF::dotProduct(between, dimension.way));
  const QString measured = QString::number(entity.Number(42, length), 'g', 6);
  const QString own = DxfParagraphWords(entity).text;
  dimension.text = own.trimmed().isEmpty() ? measured : QString(own).replace(QLatin1String("<>"), measured);
  return dimension;
}
