#include "objects/base/DiagramObject.h"

#include "objects/base/FillPainter.h"
#include "objects/text/LetterStyle.h"
#include "objects/text/PlacedText.h"
#include "platform/Identifiers.h"
#include "platform/PointBudget.h"

CDiagramObject::CDiagramObject(ObjectKind kind) : m_objectKind(kind), m_id(MakeObjectId()) {}

CDiagramObject::CDiagramObject(const CDiagramObject& source)
    : OutlineStyle(source),
      FillStyle(source),
      EffectStyle(source),
      ThreeDStyle(source),
      DistortionStyle(source),
      RepeatStyle(source),
      ContourStyle(source),
      TurnStyle(source),
      WarpStyle(source),
      LinkStyle(source),
      GroupStyle(source),
      ReservedValues(source),
      m_objectKind(source.m_objectKind),
      m_id(source.m_id),
      m_name(source.m_name),
      m_rect(source.m_rect),
      m_layerIndex(source.m_layerIndex),
      m_locked(source.m_locked),
      m_roundedLengths(source.m_roundedLengths),
      m_stretched(source.m_stretched),
      m_pulled(source.m_pulled),
      m_typedText(source.m_typedText),
      m_copyPlace(source.m_copyPlace),
      m_copies(source.m_copies) {}

CDiagramObject::~CDiagramObject() = default;

std::unique_ptr<CDiagramObject> CDiagramObject::CloneAsNew() const {
  std::unique_ptr<CDiagramObject> copy = Clone();
  copy->m_id = MakeObjectId();
  copy->Link() = {};
  copy->ResetForNewCopy();
  return copy;
}

void CDiagramObject::CorrectValues() {
  constexpr int kSmallestSymbolSweep = 10;
  if (m_objectKind == ObjectKind::Symbol && m_repeatKind == RepeatKind::Spiral && m_repeatSweep != 0)
    m_repeatSweep = std::max(m_repeatSweep, kSmallestSymbolSweep);
  // From now on the page needs no files.
  for (const PictureFile* file : Files()) file->Read();
}

std::vector<PictureFile*> CDiagramObject::Files() {
  if (m_fillKind != FillKind::Texture || m_textureFile.IsEmpty()) return {};
  return {&m_textureFile};
}

std::vector<const PictureFile*> CDiagramObject::ShownFiles() const {
  const std::vector<PictureFile*> files = const_cast<CDiagramObject*>(this)->Files();
  return {files.begin(), files.end()};
}

std::optional<ObjectText> CDiagramObject::FindText(const TextId& text) const {
  for (const ObjectText& own : Texts())
    if (own.id == text) return own;
  return {};
}

std::optional<TextId> CDiagramObject::TextAt(PointF at, float reach) const {
  const std::vector<ObjectText> texts = Texts();
  return texts.size() == 1 && HitTest(at, reach) ? std::optional(texts.front().id) : std::nullopt;
}

bool CDiagramObject::ReplaceWords(const TextId& text, qsizetype start, qsizetype length,
                                  const QString& words) {
  const std::optional<ObjectText> own = FindText(text);
  if (!own) return false;
  const QString replaced = QString(own->words).replace(start, length, words);
  const bool isTyped = m_typedText == text;
  if (replaced.size() > std::max<qsizetype>(own->longest, own->words.size())) return false;
  if (!own->mayBeEmpty && !isTyped && replaced.trimmed().isEmpty()) return false;
  SetWords(text, replaced);
  return true;
}

TextOnPage CDiagramObject::PlaceText(const TextId&) const { return {}; }

bool CDiagramObject::TakesDroppedPicture() const {
  if (m_objectKind != ObjectKind::Shape && m_objectKind != ObjectKind::Curve) return false;
  const bool isFilled = m_fillOn && m_fillKind != FillKind::None && !ShowsPhoto(*this);
  return !isFilled && std::ranges::any_of(OutlinePath()->Types(), [](std::uint8_t type) {
    return (type & PathPoint::kClosesFigure) != 0;
  });
}

void CDiagramObject::SettleOnPage() {
  if (!m_kept) m_kept = std::make_unique<KeptOnPage>();
}

CDiagramObject::Derived CDiagramObject::Derive() const {
  VectorPath path;
  AddShapePath(path, OwnBox());
  Reshape(path, OwnBox());
  if (m_copyPlace) path = ForCopies(path, m_copies);
  const QTransform turn = Turned();
  const bool isFrameOfOutline = turn.isIdentity() && m_threeDMode == ThreeDMode::None;
  const RectF upright = isFrameOfOutline ? RectF() : path.Bounds();
  if (!turn.isIdentity()) path.Transform(turn);
  const auto outline = std::make_shared<const VectorPath>(std::move(path));
  const auto mesh = m_threeDMode == ThreeDMode::Extrusion ? BuildExtrusionMesh(*outline) : nullptr;
  const RectF frame = FrameOf(*outline, mesh.get());
  return {outline, mesh, frame, isFrameOfOutline ? frame : upright};
}

const CDiagramObject::Derived& CDiagramObject::Kept() const {
  std::call_once(m_kept->once, [this] { m_kept->derived = Derive(); });
  return m_kept->derived;
}

VectorPath CDiagramObject::KeepArea(const std::function<VectorPath()>& find) const {
  if (!m_kept) return find();
  std::call_once(m_kept->areaOnce, [&] { m_kept->area = find(); });
  return m_kept->area;
}

VectorPath CDiagramObject::BuildOutlinePath() const {
  VectorPath path;
  AddShapePath(path, OwnBox());
  ApplyTransforms(path);
  return path;
}

std::vector<ObjectLetters> CDiagramObject::Letters() { return {}; }

std::vector<ObjectId> CDiagramObject::JoinedObjects() const {
  std::vector<ObjectId> joined;
  for (const ObjectId* id : const_cast<CDiagramObject*>(this)->Joins())
    if (!id->isEmpty()) joined.push_back(*id);
  return joined;
}

bool CDiagramObject::IsLinkedTo(const CDiagramObject& other) const {
  const bool clips = m_linked && other.m_linked && m_linkName == other.m_linkName;
  const bool blends = !m_blendName.isEmpty() && m_blendName == other.m_blendName;
  return &other != this && (clips || blends);
}
