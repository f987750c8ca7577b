#include "panes/ConnectorSamples.h"

#include "objects/connector/DimensionLines.h"

namespace {

// In shares of the box.
using Clicks = std::vector<PointF>;

Clicks ClicksFor(const ConnectorRow& row) {
  switch (row.form) {
    case ConnectorForm::Line:
      return {{0.05f, 0.85f}, {0.95f, 0.15f}};
    case ConnectorForm::Steps:
      return {{0, 0.15f}, {0.35f, 0.15f}, {0.35f, 0.85f}, {0.7f, 0.85f}, {0.7f, 0.3f}, {1, 0.3f}};
    case ConnectorForm::Polyline:
      return {{0, 0.8f}, {0.35f, 0.15f}, {0.6f, 0.85f}, {1, 0.25f}};
    case ConnectorForm::Spline:
      return {{0, 0.7f}, {0.3f, 0.15f}, {0.65f, 0.85f}, {1, 0.3f}};
    default:
      return {{0.02f, 0.15f}, {0.98f, 0.85f}};
  }
}

// By what they measure: down, across, or any way.
Clicks OffsetClicks(const DimensionRow& row) {
  switch (static_cast<int>(row.kind)) {
    case 135:
      return {{0.1f, 0.05f}, {0.1f, 0.8f}, {0.9f, 0.95f}};
    case 136:
      return {{0.05f, 0.1f}, {0.8f, 0.1f}, {0.95f, 0.9f}};
    case 137:
      return {{0.05f, 0.05f}, {0.3f, 0.95f}, {0.9f, 0.95f}};
    case 138:
      return {{0.05f, 0.4f}, {0.7f, 0.05f}, {0.95f, 0.6f}};
    default:
      return {{0.3f, 0.05f}, {0.95f, 0.4f}, {0.7f, 0.95f}};
  }
}

Clicks ClicksFor(const DimensionRow& row) {
  switch (row.form) {
    case DimensionForm::Ticked:
      return row.kind == ConnectorKind::FirstDimension ? Clicks{{0, 0.5f}, {1, 0.5f}}
                                                       : Clicks{{0.15f, 0.85f}, {0.85f, 0.15f}};
    case DimensionForm::Sideways:
      return row.isOutside ? Clicks{{0.3f, 0.95f}, {0.6f, 0.7f}, {0, 0.2f}}
                           : Clicks{{0.05f, 0.95f}, {0.95f, 0.7f}, {0, 0.2f}};
    case DimensionForm::Upright:
      return row.isOutside ? Clicks{{0.95f, 0.4f}, {0.7f, 0.7f}, {0.2f, 0}}
                           : Clicks{{0.95f, 0.05f}, {0.7f, 0.95f}, {0.2f, 0}};
    case DimensionForm::Gap:
      return {{0.15f, 0.5f}, {0.85f, 0.5f}};
    case DimensionForm::Leader:
    case DimensionForm::Shoulder:
      return {{0.05f, 0.95f}, {0.5f, 0.4f}, {1, 0.4f}};
    case DimensionForm::Plain:
      return {{0.05f, 0.85f}, {0.95f, 0.15f}};
    case DimensionForm::Arc:
      return {{0.1f, 0.9f}, {0.85f, 0.9f}, {0.5f, 0.1f}};
    case DimensionForm::Offset:
      return OffsetClicks(row);
  }
  return {};
}

}  // namespace

std::unique_ptr<CConnector> MakeConnectorSample(ConnectorKind kind, const Rect& box) {
  const DimensionRow* dimension = FindDimensionRow(kind);
  const ConnectorRow* row = FindConnectorRow(kind);
  std::vector<Point> points;
  for (const PointF click : dimension ? ClicksFor(*dimension) : row ? ClicksFor(*row) : Clicks{})
    points.push_back({box.left + Truncate(click.x * static_cast<float>(box.Width())),
                      box.top + Truncate(click.y * static_cast<float>(box.Height()))});
  const bool placesLine = dimension && points.size() > 2;
  auto sample =
      std::make_unique<CConnector>(kind, placesLine ? std::span(points).first(2) : std::span(points));
  if (placesLine) sample->PlaceLine(points[2]);
  // Nothing but the sign for what is measured.
  sample->m_labelTyped = true;
  sample->m_labelText = dimension && *dimension->prefix ? QStringLiteral(" ") : QString();
  sample->ChangeLetters([&] { sample->m_fontSize = 18; });
  return sample;
}
