#include "objects/image/ImageObject.h"

#include "objects/image/ImageFraming.h"
#include "objects/image/PixelEdits.h"

namespace {

std::array<PointF, 4> CornersOf(const RectF& box) {
  return {PointF{box.x, box.y}, {box.Right(), box.y}, {box.x, box.Bottom()}, {box.Right(), box.Bottom()}};
}

}  // namespace

CImageObject::CImageObject() : CDiagramObject(ObjectKind::Image) {
  m_outlineWidth = 0;
  m_shadowColor = MakeColorRef(128, 128, 128);
}

std::unique_ptr<CDiagramObject> CImageObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CImageObject(*this));
}

void CImageObject::Take(const PictureFile& file) {
  if (file.IsEmpty()) return;
  Source() = {file, {}};
  const QString& path = file.Name();
  if (const qsizetype slash = path.lastIndexOf(u'\\'); slash > 0) m_name = path.mid(slash + 1);
}

std::vector<PictureFile*> CImageObject::Files() {
  std::vector<PictureFile*> files;
  AddFilesTo(files);
  std::ranges::copy(CDiagramObject::Files(), std::back_inserter(files));
  return files;
}

// The frame is the box about the corners, and the corners are those of the frame until they are pulled.
void CImageObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  if (m_cornerMode == CornerMode::Off) {
    m_cornerHandles = CornersOf(ToFloat(m_rect));
    return;
  }
  const auto [left, right] = std::ranges::minmax(m_cornerHandles, {}, &PointF::x);
  const auto [top, bottom] = std::ranges::minmax(m_cornerHandles, {}, &PointF::y);
  // Downwards everywhere, so that moving the picture over the page's edge doesn't change its size.
  const auto whole = [](float place) { return Truncate(std::floor(place)); };
  const Rect frame{whole(left.x), whole(top.y), whole(right.x), whole(bottom.y)};
  if (frame != m_rect) ChangeFrame([&] { m_rect = frame; });
}

// --- Pixels ---

float CImageObject::PixelsPerPageUnit() const {
  const Point size = PixelSize();
  if (size.x <= 0 || m_rect.IsEmpty()) return 1;
  return static_cast<float>(std::max(double(size.x) / m_rect.Width(), double(size.y) / m_rect.Height()));
}

void CImageObject::EditPixels(PixelEdit edit) {
  // Rounded, so that it costs a few letters in files.
  SetPixelsPerUnit(edit, std::round(PixelsPerPageUnit() * 100) / 100);
  SetOval(edit, m_frameShape == FrameShape::Ellipse);
  ImageSource::EditPixels(std::move(edit));
}

void CImageObject::SetChannelGamma(float red, float green, float blue) {
  if (!HasPixels()) return;
  if (red == 1 && green == 1 && blue == 1)
    RemoveEdit(PixelEditKind::Balance);
  else
    EditPixels({PixelEditKind::Balance, {red, green, blue}});
}

void CImageObject::FadeEdges() {
  const bool hasSides = std::ranges::any_of(m_fadedSides, [](int side) { return side != 0; });
  if (m_frameShape != FrameShape::Plain || !hasSides || m_edgeFadeWidth <= 0)
    return RemoveEdit(PixelEditKind::FadeEdges);
  std::vector<float> values(m_fadedSides.begin(), m_fadedSides.end());
  const float width = std::round(static_cast<float>(m_edgeFadeWidth) * std::max(PixelsPerPageUnit(), 1.0f));
  values.insert(values.end(), {width, static_cast<float>(m_edgeFadeCurve)});
  EditPixels({PixelEditKind::FadeEdges, std::move(values)});
}

void CImageObject::AddFrame(int frame) {
  constexpr int kThickness = 16;
  RemoveOuterFrame(*this);
  const Point size = PixelSize();
  if (size.x <= 0 || m_rect.IsEmpty()) return;
  const int pixels = std::max(1, Truncate(kThickness * PixelsPerPageUnit()));
  EditPixels({PixelEditKind::Frame, {static_cast<float>(frame), static_cast<float>(pixels)}});
  const auto units = [pixels](int length, int count) {
    return Truncate(double(pixels) * length / count + 0.5);
  };
  m_rect = m_rect.Inflated(units(m_rect.Width(), size.x), units(m_rect.Height(), size.y));
}

void CImageObject::Resample(Point size) {
  const Point before = PixelSize();
  if (before.x <= 0 || before.y <= 0 || size == before) return;
  EditPixels({PixelEditKind::Resample, {static_cast<float>(size.x), static_cast<float>(size.y)}});
  const auto scaled = [](int length, int to, int from) {
    return std::max(1, Truncate(double(length) * to / from));
  };
  ChangeFrame([&] {
    const Rect frame = m_rect;
    MoveResizeTo({frame.left, frame.top, frame.left + scaled(frame.Width(), size.x, before.x),
                  frame.top + scaled(frame.Height(), size.y, before.y)});
  });
}

// --- Outline ---

void CImageObject::AddShapePath(VectorPath& path, const RectF& box) const {
  if (m_frameShape == FrameShape::Ellipse) return path.AddEllipse(box);
  if (m_frameShape != FrameShape::RoundRectangle) return path.AddRectangle(box);
  constexpr float kCornerShare = 0.1f;
  const float corner = kCornerShare * std::min(box.width, box.height);
  const float right = box.Right() - corner, bottom = box.Bottom() - corner;
  path.AddArc({box.x, box.y, corner, corner}, 180, 90);
  path.AddArc({right, box.y, corner, corner}, 270, 90);
  path.AddArc({right, bottom, corner, corner}, 0, 90);
  path.AddArc({box.x, bottom, corner, corner}, 90, 90);
  path.CloseFigure();
}

std::span<const TransformStep> CImageObject::TransformOrder() const {
  static constexpr std::array kOrder{TransformStep::Corners};
  return kOrder;
}

// --- Turning and mirroring ---

void CImageObject::RotateQuarterTurn(int degrees) {
  const int quarters = degrees / 90;
  // A drawing turns as it is painted, and so do the member of a group and a torn edge.
  if (!HasPicture() || IsMetafile() || IsGrouped() || m_tornEdgeOn || quarters * 90 != degrees)
    return CDiagramObject::RotateQuarterTurn(degrees);
  EditPixels({PixelEditKind::Turn, {static_cast<float>(quarters)}});
  if (quarters % 2 == 0) return;
  const std::array<PointF, 4> corners = m_cornerHandles;
  const PointF from = ToFloat(m_rect).Centre(), middle = Middle();
  const int width = m_rect.Width(), height = m_rect.Height();
  m_rect.right = m_rect.left + height;
  m_rect.bottom = m_rect.top + width;
  MoveMiddleTo(middle);

  const bool toRight = (quarters % 4 + 4) % 4 == 1;
  const PointF to = ToFloat(m_rect).Centre();
  // Which corner comes to the top left, top right, bottom left, bottom right.
  const std::array<int, 4> sources = toRight ? std::array{2, 0, 3, 1} : std::array{1, 3, 0, 2};
  for (size_t i = 0; i < corners.size(); ++i) {
    const PointF way = corners[sources[i]] - from;
    m_cornerHandles[i] = to + (toRight ? PointF{-way.y, way.x} : PointF{way.y, -way.x});
  }
}

// What is seen is mirrored, also of a turned or pulled image. A torn edge comes along only as it is painted.
void CImageObject::Mirror(bool across) {
  if (!HasPixels() || m_tornEdgeOn)
    return across ? CDiagramObject::FlipHorizontally() : CDiagramObject::FlipVertically();
  EditPixels({across ? PixelEditKind::MirrorAcross : PixelEditKind::MirrorDown});
  if (m_rotation != 0) m_rotation = 360 - m_rotation;
  auto& [topLeft, topRight, bottomLeft, bottomRight] = m_cornerHandles;
  const PointF centre = ToFloat(m_rect).Centre();
  for (PointF& corner : m_cornerHandles) {
    float PointF::*axis = across ? &PointF::x : &PointF::y;
    corner.*axis = 2 * centre.*axis - corner.*axis;
  }
  std::swap(topLeft, across ? topRight : bottomLeft);
  std::swap(bottomRight, across ? bottomLeft : topRight);
}
