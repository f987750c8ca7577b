#include "interchange/svg/SvgReader.h"

#include <QLocale>

#include "document/editing/ImageEditing.h"
#include "interchange/svg/SvgClip.h"
#include "interchange/svg/SvgDashes.h"
#include "interchange/svg/SvgFade.h"
#include "interchange/svg/SvgFigure.h"
#include "interchange/svg/SvgMarkers.h"
#include "interchange/svg/SvgPaint.h"
#include "interchange/svg/SvgPicture.h"
#include "interchange/svg/SvgText.h"
#include "interchange/svg/SvgTile.h"
#include "interchange/svg/SvgView.h"
#include "objects/text/TextObject.h"
#include "platform/CurveFitting.h"
#include "platform/Parallel.h"
#include "platform/PathBooleans.h"

namespace {

constexpr size_t kMostObjects = 100'000;
// Beyond that a page has no room.
constexpr float kFarthest = 1e6;

class DrawingReader {
public:
  // On a page without a size drawings are as large as they say.
  DrawingReader(SvgNode& root, QSizeF page) : m_root(root), m_page(page) {
    SvgStyleSheet styles;
    CollectStyles(root, styles);
    Index(root, styles);
    m_hasRest = styles.IsUsedUp();
  }

  ReadDrawing Read() {
    SvgLook look;
    look.view = {kViewWithoutSize, kViewWithoutSize};
    look.properties = look.properties.Inside(m_root);
    const QSizeF size = EnterSvgView(look, m_root, {}, true);
    if (!(m_root.Get(QStringLiteral("width")) + m_root.Get(QStringLiteral("viewBox"))).isEmpty())
      TakeSize(look, size);
    Show(m_root, look);
    if (m_budget.IsUsedUp() || m_hasRest) m_drawing.notes.LeaveOut(DrawingPart::Rest);
    Finish();
    if (m_hasBentWords) m_drawing.notes.Say(QObject::tr("Texts along a path are curves now."));
    if (m_hasCutWords) m_drawing.notes.Say(QObject::tr("Texts that a clip cuts are curves now."));
    return std::move(m_drawing);
  }

private:
  static constexpr double kViewWithoutSize = 100;

  // In the middle where it has to be made smaller, otherwise from the page's corner on.
  void TakeSize(SvgLook& look, QSizeF size) {
    if (!size.isValid()) return;
    const double scale = m_page.isEmpty() ? 1 : ScaleOnPage(size, 1, m_page, m_drawing.notes);
    m_size = size * scale;
    const QSizeF free = scale == 1 ? QSizeF(0, 0) : (m_page - m_size) / 2;
    const QRect frame =
        QRectF({free.width(), free.height()}, m_size.boundedTo({kFarthest, kFarthest})).toRect();
    m_frame = {frame.x(), frame.y(), frame.x() + frame.width(), frame.y() + frame.height()};
    if (scale == 1) return;
    look.toPage *=
        QTransform::fromScale(scale, scale) * QTransform::fromTranslate(free.width(), free.height());
  }

  struct Clip {
    // Nothing where it can't be worked out.
    std::optional<VectorPath> area = {};
    double share = 1;
    // As it was needed last.
    QTransform toPage = {};
    std::shared_ptr<const SvgClip> onPage = nullptr;
  };
  // A mask that photos in it take pixel by pixel.
  struct Fade {
    const SvgNode* mask = nullptr;
    SvgLook look = {};
  };
  struct Cut {
    size_t place;
    VectorPath path;
    std::shared_ptr<const SvgClip> clip;
    bool isExact = false;
  };

  static void CollectStyles(const SvgNode& node, SvgStyleSheet& styles) {
    if (node.name == QLatin1String("style")) {
      QString text;
      for (const SvgNode& child : node.children) text += child.text;
      styles.Add(text);
    }
    for (const SvgNode& child : node.children) CollectStyles(child, styles);
  }
  void Index(SvgNode& node, SvgStyleSheet& styles) {
    styles.Settle(node);
    if (const QString id = node.Get(QStringLiteral("id")); !id.isEmpty() && !m_elements.contains(id))
      m_elements.insert(id, &node);
    for (SvgNode& child : node.children) {
      child.parent = &node;
      Index(child, styles);
    }
  }

  // --- Elements that hold others ---

  // `used` is the size that another element shows it in.
  void Show(const SvgNode& node, const SvgLook& around, std::optional<QSizeF> used = {}) {
    // What is shown once is no larger than the file; all else is counted.
    if (node.name.isEmpty()) return;
    if (IsFull()) {
      m_hasRest = true;
      return;
    }
    SvgLook look{around.properties.Inside(node), around.toPage, around.opacity, around.view, around.clip};
    const auto letters = static_cast<size_t>(look.properties[SvgProperty::Transform].size());
    if (m_uses > 0) m_budget.Take(kCostOfElement + letters / kCharactersPerPoint);
    if (m_budget.IsUsedUp()) return;
    if (look.properties.Is(SvgProperty::Display, "none")) return;
    look.opacity *= look.Share(SvgProperty::Opacity);
    look.toPage = look.OwnTransform() * around.toPage;
    // Its point counts from the element's own box, which is known only when all of it is there.
    if (look.properties.Is(SvgProperty::TransformBox, "fill-box") &&
        !look.properties[SvgProperty::TransformOrigin].isEmpty() && look.toPage != around.toPage)
      m_drawing.notes.Simplify(DrawingPart::Figure);
    const size_t fades = m_fades.size();
    if (const SvgNode* mask = LinksTo(look, SvgProperty::Mask))
      if (!TakeClip(look, ClipOf(*mask, look))) {
        // Shown whole, anything else would cover what it should only tint.
        if (!IsOnlyPicture(&node)) return m_drawing.notes.LeaveOut(DrawingPart::Mask);
        m_fades.push_back({mask, look});
      }
    if (const SvgNode* filter = LinksTo(look, SvgProperty::Filter);
        filter && SvgColourMatrixOf(*filter) != kSameColours)
      m_drawing.notes.LeaveOut(DrawingPart::Filter);
    if (const SvgNode* clip = LinksTo(look, SvgProperty::ClipPath)) {
      if (!TakeClip(look, IsClipOfBox(*clip) ? ClipOfBox(*clip, node, look) : ClipOf(*clip, look)))
        m_drawing.notes.Simplify(DrawingPart::Clip);
    }
    const QString& blending = look.properties[SvgProperty::Blending];
    if (!blending.isEmpty() && blending != QLatin1String("normal"))
      m_drawing.notes.Simplify(DrawingPart::Blending);
    const size_t first = m_drawing.objects.size(), firstText = m_texts.Count();
    ShowContent(node, look, used);
    m_fades.resize(fades);
    const bool isTransparent = look.opacity < 1 && look.opacity > 0 && around.opacity >= 1;
    const bool hasTextAmong = m_texts.Count() > firstText && m_drawing.objects.size() > first;
    if (isTransparent && (hasTextAmong || HasOverlap(first))) m_drawing.notes.Simplify(DrawingPart::Opacity);
  }

  void ShowContent(const SvgNode& node, SvgLook& look, std::optional<QSizeF> used) {
    if (node.name == QLatin1String("g") || node.name == QLatin1String("a") || &node == &m_root) {
      ShowChildren(node, look);
    } else if (node.name == QLatin1String("switch")) {
      ShowFirstThatFits(node, look);
    } else if (node.name == QLatin1String("svg") || (used && node.name == QLatin1String("symbol"))) {
      MoveToPlaceOf(node, look);
      EnterFrame(look, node, used.value_or(QSizeF()));
      ShowChildren(node, look);
    } else if (node.name == QLatin1String("use")) {
      ShowUse(node, look);
    } else if (!look.IsHidden() || node.name == QLatin1String("text")) {
      ShowFigure(node, look);
    }
  }

  const SvgNode* LinksTo(const SvgLook& look, SvgProperty property) const {
    const QString& link = look.properties[property];
    return link.isEmpty() ? nullptr : m_elements.value(SvgLinkTarget(link));
  }

  // Each member is as transparent as the group here, so that what lies below another one shows through it.
  bool HasOverlap(size_t first) const {
    constexpr size_t kMost = 1000;
    constexpr float kWideLine = 2;
    const auto& objects = m_drawing.objects;
    if (objects.size() > first + kMost) return true;
    for (size_t i = first; i < objects.size(); ++i) {
      if (!objects[i]) continue;
      const CDiagramObject& object = *objects[i];
      if (object.m_fillOn && !object.m_noOutline && object.m_outlineWidth >= kWideLine) return true;
      // Neighbours may touch.
      const Rect inner = object.m_rect.Inflated(-1, -1);
      for (size_t k = first; k < i; ++k)
        if (objects[k] && inner.Intersects(objects[k]->m_rect)) return true;
    }
    return false;
  }

  // False for one that can't be told.
  bool TakeClip(SvgLook& look, const std::shared_ptr<const SvgClip>& area) {
    if (!area || m_clipping.IsUsedUp()) return false;
    look.clip = JoinClips(look.clip, area, m_clipping);
    look.opacity *= area->share;
    return true;
  }

  // Into a drawing within the drawing. What reaches out of its frame isn't seen.
  void EnterFrame(SvgLook& look, const SvgNode& node, QSizeF given) {
    const QTransform outside = look.toPage;
    const QSizeF size = EnterSvgView(look, node, given, false);
    const QString& overflow = look.properties[SvgProperty::Overflow];
    if (overflow == QLatin1String("visible") || overflow == QLatin1String("auto") || size.isEmpty()) return;
    VectorPath path;
    path.AddRectangle({0, 0, static_cast<float>(size.width()), static_cast<float>(size.height())});
    path.Transform(outside);
    const auto frame = std::make_shared<const SvgClip>(std::move(path));
    if (!look.clip)
      look.clip = frame;
    else if (!TakeClip(look, frame))
      m_drawing.notes.Simplify(DrawingPart::Clip);
  }

  // One that counts from the element's own box. Null for groups, whose box nobody knows yet.
  std::shared_ptr<const SvgClip> ClipOfBox(const SvgNode& clip, const SvgNode& node, const SvgLook& look) {
    QRectF box;
    if (node.name == QLatin1String("image")) {
      box = SvgBoxOf(node, look);
    } else if (const std::optional<SvgFigure> figure = SvgFigureOf(node, look)) {
      box = ToQRectF(figure->box);
    }
    if (box.isEmpty()) return nullptr;
    SvgLook own = look;
    own.toPage = QTransform(box.width(), 0, 0, box.height(), box.x(), box.y()) * look.toPage;
    std::optional<VectorPath> area = SvgClipOf(clip, own, m_elements, m_clipping);
    if (!area) return nullptr;
    m_budget.Take(static_cast<size_t>(area->PointCount()));
    return std::make_shared<const SvgClip>(std::move(*area));
  }

  // Worked out once where the clip itself lies, and once for all neighbours on the page.
  std::shared_ptr<const SvgClip> ClipOf(const SvgNode& clip, const SvgLook& look) {
    const auto key = std::tuple(&clip, look.view.width(), look.view.height());
    auto known = m_clips.find(key);
    if (known == m_clips.end()) {
      SvgLook own = look;
      own.toPage = {};
      Clip found;
      if (clip.name != QLatin1String("mask"))
        found.area = SvgClipOf(clip, own, m_elements, m_clipping);
      else if (std::optional<SvgMask> mask = SvgMaskOf(clip, own, m_elements, m_clipping))
        found = {std::move(mask->area), mask->share};
      known = m_clips.emplace(key, std::move(found)).first;
    }
    Clip& found = known->second;
    if (found.area && (!found.onPage || found.toPage != look.toPage)) {
      m_budget.Take(static_cast<size_t>(found.area->PointCount()));
      VectorPath area = *found.area;
      area.Transform(look.toPage);
      found.onPage = std::make_shared<const SvgClip>(std::move(area), found.share);
      found.toPage = look.toPage;
    }
    return found.onPage;
  }

  void ShowChildren(const SvgNode& node, const SvgLook& look) {
    m_open.push_back(&node);
    for (const SvgNode& child : node.children) Show(child, look);
    m_open.pop_back();
  }

  void ShowFirstThatFits(const SvgNode& node, const SvgLook& look) {
    const QString language = QLocale().name().section(u'_', 0, 0);
    for (const SvgNode& child : node.children) {
      const QString languages = child.Get(QStringLiteral("systemLanguage"));
      const bool isUnderstood = languages.isEmpty() || languages.contains(language, Qt::CaseInsensitive);
      const bool isForeign = child.name == QLatin1String("foreignObject") ||
                             !child.Get(QStringLiteral("requiredExtensions")).isEmpty();
      if (!child.name.isEmpty() && isUnderstood && !isForeign) return Show(child, look);
    }
  }

  void ShowUse(const SvgNode& node, SvgLook look) {
    const SvgNode* target = m_elements.value(SvgLinkTarget(node.Get(QStringLiteral("href"))));
    // Nothing shows itself.
    if (!target || std::ranges::find(m_open, target) != m_open.end()) return;
    const QSizeF size = SvgBoxOf(node, look).size();
    MoveToPlaceOf(node, look);
    look.properties.GiveContext();
    ++m_uses;
    m_open.push_back(target);
    Show(*target, look, size);
    m_open.pop_back();
    --m_uses;
  }

  // --- Elements that show something ---

  void ShowFigure(const SvgNode& node, const SvgLook& look) {
    if (node.name == QLatin1String("text")) {
      ShowText(node, look);
    } else if (node.name == QLatin1String("image")) {
      ShowPicture(node, look);
    } else if (node.name == QLatin1String("foreignObject")) {
      m_drawing.notes.LeaveOut(DrawingPart::Text);
    } else if (m_uses == 0 || m_budget.Take(static_cast<size_t>(node.Get(QStringLiteral("d")).size() +
                                                                node.Get(QStringLiteral("points")).size()) /
                                            kCharactersPerPoint)) {
      std::optional<SvgFigure> figure = SvgFigureOf(node, look);
      if (!figure || figure->path.PointCount() < 2) return;
      const std::vector<SvgMarker> markers =
          figure->shape ? std::vector<SvgMarker>() : MarkersOn(figure->path, look);
      AddFigure(std::move(*figure), look);
      for (const SvgMarker& marker : markers) ShowMarker(marker, look);
    }
  }

  // Arrowheads and whatever else stands on the nodes of a line.
  std::vector<SvgMarker> MarkersOn(const VectorPath& path, const SvgLook& look) {
    using enum SvgProperty;
    const auto find = [&](SvgProperty own) {
      const SvgNode* marker = LinksTo(look, look.properties[own].isEmpty() ? Marker : own);
      return marker && marker->name == QLatin1String("marker") ? marker : nullptr;
    };
    const SvgNode *start = find(MarkerStart), *middle = find(MarkerMiddle), *end = find(MarkerEnd);
    if (!start && !middle && !end) return {};
    return PlaceSvgMarkers(path, start, middle, end);
  }

  void ShowMarker(const SvgMarker& marker, const SvgLook& line) {
    const SvgNode& node = *marker.node;
    if (std::ranges::find(m_open, &node) != m_open.end()) return;
    SvgLook look{SvgProperties::Of(node), marker.place * line.toPage, line.opacity, line.view, line.clip};
    look.properties.TakeContext(line.properties);
    const double width = line.LineWidth();
    if (node.Get(QStringLiteral("markerUnits")) != QLatin1String("userSpaceOnUse"))
      look.toPage.scale(width, width);
    const auto side = [&](const char* name) {
      constexpr double kUsual = 3;
      return look.Length(node.Get(QLatin1String(name)), look.Diagonal()).value_or(kUsual);
    };
    const QSizeF size(side("markerWidth"), side("markerHeight"));
    if (size.isEmpty() || !(width > 0)) return;
    // Its own point of reference comes to the node.
    SvgLook inside = look;
    inside.toPage = {};
    EnterSvgView(inside, node, size, false);
    const QPointF reference = inside.toPage.map(SvgPlaceOf(node, inside, "refX", "refY"));
    look.toPage.translate(-reference.x(), -reference.y());
    EnterFrame(look, node, size);
    ++m_uses;
    ShowChildren(node, look);
    --m_uses;
  }

  void AddFigure(SvgFigure figure, const SvgLook& look) {
    std::unique_ptr<CDiagramObject> object;
    const RectF& box = figure.box;
    if (!BeginWithDash(figure, look)) m_drawing.notes.Simplify(DrawingPart::Dashes);
    if (figure.shape)
      object = MakeShape(*figure.shape, QTransform(box.width, 0, 0, box.height, box.x, box.y) * look.toPage,
                         figure.corner, m_size);
    if (!object) {
      figure.path.Transform(look.toPage);
      object = MakeCurve(figure.path);
      if (!object) return;
    } else {
      figure.path.Transform(look.toPage);
    }
    m_paints.ApplyStroke(*object, look);
    m_paints.ApplyFill(*object, look, box);
    if (figure.shape == PlainShape::Rectangle && !look.clip && m_uses == 0) TrimToFrame(*object);
    const RectF seen = look.clip ? figure.path.Bounds() : RectF();
    if (look.clip && IsOutsideClip(seen.Inflated(0.01f, 0.01f), *look.clip)) return;
    const bool isCut = look.clip && !IsWithinClip(*object, figure.path, seen, *look.clip);
    figure.path.SetRule(object->m_windingFill ? FillRule::Winding : FillRule::Alternate);
    const size_t place = m_drawing.objects.size();
    const bool hasBoth = object->m_fillOn && !object->m_noOutline;
    if (!Add(std::move(object)) || !isCut) return;
    if (!CanCombine({&figure.path, 1}, look.clip->area, m_clipping))
      return m_drawing.notes.Simplify(DrawingPart::Clip);
    m_cuts.push_back({place, std::move(figure.path), look.clip});
    // For what is left of its line.
    if (hasBoth) m_drawing.objects.push_back(nullptr);
  }

  // Online services write grounds that are larger than the drawing. All else keeps what reaches out of it.
  void TrimToFrame(CDiagramObject& ground) const {
    const bool isPlain = ground.m_objectKind == ObjectKind::Shape && ground.m_rotation == 0 &&
                         ground.m_noOutline && ground.m_fillKind == FillKind::Solid;
    const Rect& all = ground.m_rect;
    const bool isCovered = all.left <= m_frame.left && all.top <= m_frame.top && all.right >= m_frame.right &&
                           all.bottom >= m_frame.bottom;
    if (isPlain && isCovered && !m_frame.IsEmpty()) ground.m_rect = m_frame;
  }

  static bool IsWithinClip(const CDiagramObject& object, const VectorPath& path, const RectF& box,
                           const SvgClip& clip) {
    // Thin lines may lie on the edge.
    constexpr float kThin = 1;
    const float reach = object.m_noOutline ? 0 : object.m_outlineWidth / 2;
    return reach <= kThin ? IsInsideClip(path, box, clip)
                          : IsInsideClip(VectorPath(), box.Inflated(reach - kThin, reach - kThin), clip);
  }

  // All cores cut what lies in clips. Places of what lies outside stay empty.
  void CutAll() {
    std::vector<Cut> cuts = std::exchange(m_cuts, {});
    constexpr int kGrain = 4;
    ParallelFor(static_cast<int>(cuts.size()), kGrain, [&](int begin, int end) {
      for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i)
        cuts[i].isExact = MakeCut(&m_drawing.objects[cuts[i].place], cuts[i]);
    });
    for (const Cut& cut : cuts)
      if (!cut.isExact) m_drawing.notes.Simplify(DrawingPart::Clip);
  }

  // A line that is cut becomes an area of its own, above that of the fill.
  static bool MakeCut(std::unique_ptr<CDiagramObject>* object, Cut& cut) {
    CDiagramObject& whole = **object;
    if (whole.m_noOutline) return CutArea(*object, cut);
    VectorPath line = StrokeShape(cut.path, whole.OutlinePen());
    const ClipResult result = CutNoticeably(line, *cut.clip);
    if (result == ClipResult::Simplified) return false;
    std::unique_ptr<CCurveObject> rest;
    if (result == ClipResult::Inside) {
      // A hole may lie within the line.
      if (!whole.m_fillOn || cut.clip->area.FigureCount() < 2) return true;
      VectorPath area = cut.path;
      if (CutNoticeably(area, *cut.clip) == ClipResult::Inside) return true;
      rest = MakeCurve(cut.path);
      if (rest) {
        rest->Outline() = whole.Outline();
        rest->m_fillOn = false;
      }
    } else if (result == ClipResult::Cut) {
      rest = AreaOfLine(line, whole);
    }
    if (!whole.m_fillOn) {
      *object = std::move(rest);
      return true;
    }
    object[1] = std::move(rest);
    whole.m_noOutline = true;
    return CutArea(*object, cut);
  }

  // What is left of an object's line or letters, in their colour.
  static std::unique_ptr<CCurveObject> AreaOfLine(const VectorPath& rest, const CDiagramObject& whole) {
    std::unique_ptr<CCurveObject> area = MakeCurve(rest);
    if (!area) return nullptr;
    area->m_noOutline = area->m_fillOn = true;
    area->m_fillKind = FillKind::Solid;
    area->m_fillColor = whole.m_outlineColor;
    area->m_fillAlpha = whole.m_outlineAlpha;
    area->m_windingFill = false;
    return area;
  }

  // What loses next to nothing counts as inside.
  static ClipResult CutNoticeably(VectorPath& path, const SvgClip& clip) {
    constexpr double kLeast = 0.5;
    const double covered = PathArea(path);
    const ClipResult result = CutByClip(path, clip);
    return result == ClipResult::Cut && covered - PathArea(path) < kLeast ? ClipResult::Inside : result;
  }

  static bool CutArea(std::unique_ptr<CDiagramObject>& object, Cut& cut) {
    const ClipResult result = CutByClip(cut.path, *cut.clip);
    if (result == ClipResult::Outside) object = nullptr;
    if (result != ClipResult::Cut) return result != ClipResult::Simplified;
    std::unique_ptr<CCurveObject> rest = MakeCurve(cut.path);
    if (rest) {
      rest->Outline() = object->Outline();
      rest->Fill() = object->Fill();
      rest->m_windingFill = false;
    }
    object = std::move(rest);
    return true;
  }

  void ShowPicture(const SvgNode& node, const SvgLook& look) {
    if (!m_pictures.contains(&node)) m_pictures.insert(&node, SvgPictureFile(node));
    std::unique_ptr<CImageObject> image = SvgPictureOf(node, look, m_pictures[&node]);
    if (!image) return m_drawing.notes.LeaveOut(DrawingPart::Picture);
    if (node.Get(QStringLiteral("preserveAspectRatio")).contains(QLatin1String("slice")))
      m_drawing.notes.Simplify(DrawingPart::Clip);
    if (!m_fades.empty() && !FadeByMasks(*image)) m_drawing.notes.Simplify(DrawingPart::Mask);
    if (!look.clip) return (void)Add(std::move(image));
    VectorPath seen;
    seen.AddRectangle(ToFloat(image->m_rect));
    seen.Transform(image->ToPage());
    const ClipResult result = CutByClip(seen, *look.clip);
    if (result == ClipResult::Outside) return;
    if (result == ClipResult::Simplified) m_drawing.notes.Simplify(DrawingPart::Clip);
    std::unique_ptr<CDiagramObject> shown = std::move(image);
    if (result == ClipResult::Cut) shown = CutOut(static_cast<const CImageObject&>(*shown), seen);
    if (shown) Add(std::move(shown));
  }

  bool FadeByMasks(CImageObject& image) {
    constexpr int kPixelsPerPoint = 100;
    SvgFade fade(image);
    const QSize size = fade.Size();
    for (const Fade& each : std::vector(m_fades)) {
      const SvgNode& mask = *each.mask;
      // Nothing masks itself.
      const bool isOpen = std::ranges::find(m_open, &mask) != m_open.end();
      if (mask.name != QLatin1String("mask") || isOpen ||
          !m_budget.Take(static_cast<size_t>(size.width()) * size.height() / kPixelsPerPoint))
        return false;
      SvgLook look;
      look.properties = SvgProperties::Of(mask);
      look.view = each.look.view;
      look.toPage = each.look.toPage * fade.FromPage();
      if (mask.Get(QStringLiteral("maskContentUnits")) == QLatin1String("objectBoundingBox"))
        look.toPage = QTransform::fromScale(size.width(), size.height());
      if (!fade.Take(mask, ContentOf(mask, look), m_elements)) return false;
    }
    fade.Apply();
    return true;
  }

  // A shape that shows the picture where it was.
  static std::unique_ptr<CDiagramObject> CutOut(const CImageObject& image, const VectorPath& seen) {
    std::unique_ptr<CCurveObject> shape = MakeCurve(seen);
    if (!shape) return nullptr;
    shape->m_noOutline = true;
    shape->m_fillAlpha = image.m_fillAlpha;
    FillWithPicture(*shape, WholePicture(image), ToFloat(image.m_rect), image.ToPage());
    return shape;
  }

  // Words that the clip cuts become a curve; all others stay words.
  void CutWords(std::unique_ptr<CDiagramObject>& text, const SvgClip& clip) {
    // A frame has some room around its letters.
    const RectF frame = ToFloat(text->GetBoundRect());
    const RectF letters = frame.Inflated(-frame.width / 10, -frame.height / 5);
    if (IsOutsideClip(letters, clip)) return text.reset();
    if (IsInsideClip(VectorPath(), letters, clip)) return;
    if (text->m_objectKind != ObjectKind::Text) return m_drawing.notes.Simplify(DrawingPart::Clip);
    VectorPath path = LettersOf(static_cast<const CTextObject&>(*text));
    const double covered = PathArea(path);
    const ClipResult result = CutByClip(path, clip);
    if (result == ClipResult::Simplified) return m_drawing.notes.Simplify(DrawingPart::Clip);
    constexpr double kNearlyAll = 0.98;
    if (result == ClipResult::Inside || PathArea(path) > kNearlyAll * covered) return;
    text = result == ClipResult::Cut ? AreaOfLine(path, *text) : nullptr;
    m_hasCutWords = m_hasCutWords || text;
  }

  static VectorPath LettersOf(const CTextObject& text) {
    const TextOnPage placed = text.PlaceText({});
    VectorPath letters;
    for (const TextPiece& piece : placed.text.pieces)
      letters.Append(TextOutline(piece.font, piece.text, piece.box, piece.format));
    if (placed.toPage) placed.toPage(letters);
    letters.SetRule(FillRule::Winding);
    return letters;
  }

  static qsizetype LettersIn(const SvgNode& node) {
    qsizetype letters = std::min<qsizetype>(node.text.size(), CTextObject::kLongestText);
    for (const SvgNode& child : node.children) letters += LettersIn(child);
    return letters;
  }

  void ShowText(const SvgNode& node, const SvgLook& look) {
    if (!m_budget.TakeText(LettersIn(node))) return;
    for (const SvgNode& child : node.children)
      if (child.name == QLatin1String("textPath")) ShowWordsOnPath(node, child, look);
    m_texts.Add(SvgTextLines(node, look, m_paints, m_drawing.notes), m_drawing.objects.size(),
                [this, clip = look.clip](std::unique_ptr<CDiagramObject>& text) {
                  if (!IsToBeSeen(*text))
                    text.reset();
                  else if (clip)
                    CutWords(text, *clip);
                });
  }

  // As curves: no frame of the page can run along just any line.
  void ShowWordsOnPath(const SvgNode& text, const SvgNode& words, SvgLook look) {
    look.properties = look.properties.Inside(words);
    look.opacity *= look.Share(SvgProperty::Opacity);
    if (look.properties.Is(SvgProperty::Display, "none")) return;
    const SvgNode* line = m_elements.value(SvgLinkTarget(words.Get(QStringLiteral("href"))));
    std::optional<SvgFigure> way = line ? SvgFigureOf(*line, look) : std::nullopt;
    if (!way || way->path.PointCount() < 2 || !m_budget.Take(static_cast<size_t>(way->path.PointCount())))
      return m_drawing.notes.LeaveOut(DrawingPart::Text);
    SvgLook own = look;
    own.properties = SvgProperties::Of(*line);
    way->path.Transform(own.OwnTransform());
    const SvgTextPath path(std::move(way->path), look.Scale());
    const QPointF aside = SvgPlaceOf(text, look, "dx", "dy");
    for (SvgBentWords& bent : SvgWordsOnPath(words, look, path, aside, m_drawing.notes)) {
      const RectF box = bent.letters.Bounds();
      AddFigure({std::move(bent.letters), box}, bent.look);
      m_hasBentWords = true;
    }
  }

  // What all cores do together.
  void Finish() {
    CutAll();
    m_drawing.objects = std::exchange(m_texts, {}).PutAmong(std::move(m_drawing.objects), m_drawing.notes);
    std::erase(m_drawing.objects, nullptr);
  }

  // Links may go in circles.
  static constexpr int kLongestChain = 20;

  const SvgNode* TileOf(const SvgNode& pattern) const {
    const SvgNode* tile = &pattern;
    for (int i = 0; i < kLongestChain && tile->children.empty(); ++i) {
      const SvgNode* next = m_elements.value(SvgLinkTarget(tile->Get(QStringLiteral("href"))));
      if (!next) break;
      tile = next;
    }
    return tile;
  }

  ReadDrawing ContentOf(const SvgNode& tile, const SvgLook& look) {
    ReadDrawing kept = std::exchange(m_drawing, {});
    DrawnTexts keptTexts = std::exchange(m_texts, {});
    std::vector<Cut> keptCuts = std::exchange(m_cuts, {});
    std::vector<Fade> keptFades = std::exchange(m_fades, {});
    ++m_uses;
    ShowChildren(tile, look);
    --m_uses;
    Finish();
    m_texts = std::move(keptTexts);
    m_cuts = std::move(keptCuts);
    m_fades = std::move(keptFades);
    return std::exchange(m_drawing, std::move(kept));
  }

  // Figures and texts show themselves, whatever stands in them.
  static bool IsGroup(const SvgNode& node) {
    constexpr const char* kGroups[] = {"pattern", "g", "a", "svg", "symbol", "switch"};
    return std::ranges::any_of(kGroups, [&](const char* name) { return node.name == QLatin1String(name); });
  }

  bool IsOnlyPicture(const SvgNode* node) const {
    const auto isElement = [](const SvgNode& child) { return !child.name.isEmpty(); };
    for (int i = 0; node && i < kLongestChain; ++i) {
      if (node->name == QLatin1String("image")) return true;
      if (node->name == QLatin1String("use")) {
        node = m_elements.value(SvgLinkTarget(node->Get(QStringLiteral("href"))));
      } else {
        if (!IsGroup(*node) || std::ranges::count_if(node->children, isElement) != 1) return false;
        node = &*std::ranges::find_if(node->children, isElement);
      }
    }
    return false;
  }

  // Design programs write each photo as a pattern of nothing else, which fills the photo's frame.
  std::unique_ptr<CImageObject> PictureOf(const SvgNode& pattern, const SvgLook& around, const RectF& box) {
    const SvgNode& tile = *TileOf(pattern);
    if (!IsOnlyPicture(&tile)) return nullptr;
    const QTransform toBox(box.width, 0, 0, box.height, box.x, box.y);
    const auto isOfBox = [&](const char* units, const char* missing) {
      const QString said = tile.Get(QLatin1String(units));
      return (said.isEmpty() ? QLatin1String(missing) : said) == QLatin1String("objectBoundingBox");
    };
    SvgLook look;
    look.view = isOfBox("patternUnits", "objectBoundingBox") ? QSizeF(1, 1) : around.view;
    QRectF frame = SvgBoxOf(tile, look);
    if (isOfBox("patternUnits", "objectBoundingBox")) frame = toBox.mapRect(frame);
    look.toPage = ParseSvgTransform(tile.Get(QStringLiteral("patternTransform"))) * around.toPage;
    look.toPage.translate(frame.x(), frame.y());
    look.view = around.view;
    if (!tile.Get(QStringLiteral("viewBox")).isEmpty())
      EnterSvgView(look, tile, frame.size(), false);
    else if (isOfBox("patternContentUnits", "userSpaceOnUse"))
      look.toPage.scale(box.width, box.height);
    const QRectF seen = around.toPage.mapRect(ToQRectF(box));
    std::vector<std::unique_ptr<CDiagramObject>> content = ContentOf(tile, look).objects;
    if (content.empty() || content[0]->m_rotation != 0) return nullptr;
    // A fill repeats its picture from edge to edge.
    constexpr double kNear = 2;
    const Rect& place = content[0]->m_rect;
    const bool isCovered = place.left < seen.left() + kNear && place.top < seen.top() + kNear &&
                           place.right > seen.right() - kNear && place.bottom > seen.bottom() - kNear;
    if (!isCovered) return nullptr;
    return std::unique_ptr<CImageObject>(static_cast<CImageObject*>(content[0].release()));
  }

  // What a pattern's tile comes to, seen from afar.
  std::optional<QColor> ColourOf(const SvgNode& pattern) {
    constexpr int kSide = 32;
    const SvgNode* tile = TileOf(pattern);
    const std::vector<double> view = SvgNumbers(tile->Get(QStringLiteral("viewBox")));
    const bool hasView = view.size() == 4 && view[2] > 0 && view[3] > 0;
    SvgLook look;
    const QSizeF size =
        hasView ? QSizeF(view[2], view[3])
                : QSizeF(SvgLengthOf(*tile, look, "width", 1), SvgLengthOf(*tile, look, "height", 1));
    if (size.isEmpty()) return {};
    look.view = size;
    look.toPage.scale(kSide / size.width(), kSide / size.height());
    if (hasView) look.toPage.translate(-view[0], -view[1]);
    return AverageOfTile(ContentOf(*tile, look), kSide);
  }

  static bool IsToBeSeen(const CDiagramObject& object) {
    const bool isVisible = object.m_objectKind == ObjectKind::Text ||
                           object.m_objectKind == ObjectKind::Image || object.m_fillOn || !object.m_noOutline;
    const RectF frame = ToFloat(object.m_rect);
    return isVisible && std::abs(frame.x) < kFarthest && std::abs(frame.y) < kFarthest &&
           std::abs(frame.Right()) < kFarthest && std::abs(frame.Bottom()) < kFarthest;
  }

  bool Add(std::unique_ptr<CDiagramObject> object) {
    if (!IsToBeSeen(*object) || IsFull()) return false;
    m_drawing.objects.push_back(std::move(object));
    return true;
  }
  bool IsFull() const { return m_drawing.objects.size() + m_texts.Count() >= kMostObjects; }

  // Of elements that others show again.
  static constexpr size_t kCostOfElement = 5, kCharactersPerPoint = 4;

  SvgNode& m_root;
  const QSizeF m_page;
  // As large as can be where the drawing doesn't tell.
  QSizeF m_size{kFarthest, kFarthest};
  // On the page; empty where the drawing doesn't tell.
  Rect m_frame;
  SvgElementsById m_elements;
  ReadDrawing m_drawing;
  DrawnTexts m_texts;
  std::vector<Cut> m_cuts;
  // Of the groups round what is being shown.
  std::vector<Fade> m_fades;
  SvgPaints m_paints{m_elements, m_drawing.notes,
                     [this](const SvgNode& pattern) { return ColourOf(pattern); },
                     [this](const SvgNode& pattern, const SvgLook& look, const RectF& box) {
                       return PictureOf(pattern, look, box);
                     }};
  std::map<std::tuple<const SvgNode*, double, double>, Clip> m_clips;
  // Shared by all that show them.
  QHash<const SvgNode*, PictureFile> m_pictures;
  DrawingBudget m_budget;
  // Lines that cross one another again and again would take for ever; then the rest stays whole.
  DrawingBudget m_clipping;
  bool m_hasRest = false;
  bool m_hasBentWords = false;
  bool m_hasCutWords = false;
  int m_uses = 0;
  // Elements that are being shown, one inside the other.
  std::vector<const SvgNode*> m_open;
};

}  // namespace

ReadDrawing ReadSvg(const QByteArray& file, QSizeF page) {
  SvgTree tree = ReadSvgTree(file);
  if (!tree.error.isEmpty()) return {.error = tree.error};
  return DrawingReader(tree.root, page).Read();
}
