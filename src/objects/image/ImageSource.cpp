#include "objects/image/ImageSource.h"

#include <charconv>

#include "objects/image/PixelEdits.h"
#include "platform/About.h"
#include "platform/PictureCache.h"

namespace {

// More edits than anybody makes; a damaged file could ask for hours of work.
constexpr size_t kMostEdits = 1000;
constexpr int kDeepestNesting = 4;

PictureKey KeyOf(const PictureFile& file, std::span<const PixelEdit> edits, int halvings) {
  PictureKey key("image");
  key.Add(std::string_view(file.Hash())).Add(halvings);
  for (const PixelEdit& edit : edits) {
    key.Add(edit.kind).Add(edit.values.size());
    for (const float value : edit.values) key.Add(value);
    for (const ImageSource& other : edit.others) other.AddTo(key);
  }
  return key;
}

Picture LoadEdited(const PictureFile& file, std::span<const PixelEdit> edits, int halvings);

// Edits work on a picture as small as it is shown, as far as that makes no difference. It goes on from the
// longest part of the work that is still known, which mostly is all but the last edit.
Picture MakeEdited(const PictureFile& file, std::span<const PixelEdit> edits, int halvings) {
  Picture start;
  size_t done = edits.size();
  while (done > 0 && start.IsNull()) {
    if (const int most = MostHalvings(edits[done - 1]); most < halvings) {
      const Picture larger = LoadEdited(file, edits.first(done), most);
      if (larger.IsNull()) return {};
      start = Picture(larger.PaintView(ScaleFor(halvings - most)), larger.IsPhotograph());
      break;
    }
    start = KnownPicture(KeyOf(file, edits.first(--done), halvings));
  }
  if (start.IsNull()) start = file.Load(ScaleFor(halvings));
  if (start.IsNull() || done == edits.size()) return start;
  QImage image = start.View().copy();
  for (const PixelEdit& edit : edits.subspan(done)) {
    RowOf(edit.kind).apply(image, ForHalved(edit, halvings));
    if (image.isNull()) return {};
    if (image.format() != QImage::Format_ARGB32) image.convertTo(QImage::Format_ARGB32);
  }
  return Picture(image, start.IsPhotograph());
}

Picture LoadEdited(const PictureFile& file, std::span<const PixelEdit> edits, int halvings) {
  return CachedPicture(KeyOf(file, edits, halvings), [&] { return MakeEdited(file, edits, halvings); });
}

}  // namespace

bool PixelEdit::operator==(const PixelEdit& other) const {
  return kind == other.kind && values == other.values && others == other.others;
}

void ImageSource::AddFilesTo(std::vector<PictureFile*>& files) {
  if (!m_file.IsEmpty()) files.push_back(&m_file);
  for (PixelEdit& edit : m_pixelEdits)
    for (ImageSource& other : edit.others) other.AddFilesTo(files);
}

void ImageSource::EditPixels(PixelEdit edit) {
  if (edit.values.size() < RowOf(edit.kind).valueCount) return;
  const Repeated repeated = RowOf(edit.kind).repeated;
  if (repeated == Repeated::Replaces) {
    // The same once more leaves also the order as it was.
    if (const PixelEdit* former = FindEdit(edit.kind); former && *former == edit) return;
    RemoveEdit(edit.kind);
  }
  const bool repeats = !m_pixelEdits.empty() && m_pixelEdits.back().kind == edit.kind;
  if (repeats && repeated == Repeated::Nothing) return;
  if (repeats && repeated == Repeated::Cancels) return m_pixelEdits.pop_back();
  if (repeats && repeated == Repeated::Adds) {
    for (size_t i = 0; i < edit.values.size(); ++i) edit.values[i] += m_pixelEdits.back().values[i];
    m_pixelEdits.pop_back();
  }
  if (edit.kind == PixelEditKind::Turn)
    edit.values[0] = static_cast<float>((Truncate(edit.values[0]) % 4 + 4) % 4);
  const bool isNothing =
      repeated == Repeated::Adds && std::ranges::all_of(edit.values, [](float value) { return value == 0; });
  if (!isNothing) m_pixelEdits.push_back(std::move(edit));
}

void ImageSource::RemoveEdit(PixelEditKind kind) {
  std::erase_if(m_pixelEdits, [&](const PixelEdit& edit) { return edit.kind == kind; });
}

const PixelEdit* ImageSource::FindEdit(PixelEditKind kind) const {
  const auto edit = std::ranges::find(m_pixelEdits, kind, &PixelEdit::kind);
  return edit == m_pixelEdits.end() ? nullptr : &*edit;
}

QTransform ImageSource::TurnOfPixels() const {
  QTransform turn;
  for (const PixelEdit& edit : m_pixelEdits) {
    if (edit.kind == PixelEditKind::Turn) turn *= QTransform().rotate(90 * (Truncate(edit.values[0]) % 4));
    if (edit.kind == PixelEditKind::MirrorAcross) turn *= QTransform::fromScale(-1, 1);
    if (edit.kind == PixelEditKind::MirrorDown) turn *= QTransform::fromScale(1, -1);
  }
  return About(PointF{0.5f, 0.5f}, turn);
}

Point ImageSource::PixelSize() const {
  Point size = m_file.Size();
  for (const PixelEdit& edit : m_pixelEdits)
    if (const auto sizeAfter = RowOf(edit.kind).sizeAfter; sizeAfter && size != Point{})
      size = sizeAfter(size, edit);
  return size;
}

void ImageSource::AddTo(PictureKey& key) const {
  const PictureKey own = KeyOf(m_file, m_pixelEdits, 0);
  key.Add(own.Hash());
}

Picture ImageSource::Load(double scale) const {
  return m_pixelEdits.empty() ? m_file.Load(scale) : LoadEdited(m_file, m_pixelEdits, HalvingsFor(scale));
}

// --- As text ---

namespace {

QByteArray ToText(const ImageSource& source) {
  return source.m_file.Name().toUtf8().toPercentEncoding() + '|' + PixelEditsToText(source.m_pixelEdits);
}

std::vector<PixelEdit> ReadEdits(QByteArrayView text, int depth);

ImageSource ReadSource(QByteArrayView text, int depth) {
  const qsizetype bar = text.indexOf('|');
  if (bar < 0) return {};
  const QByteArray path = QByteArray::fromPercentEncoding(text.first(bar).toByteArray());
  return {PictureFile(QString::fromUtf8(path)), ReadEdits(text.sliced(bar + 1), depth + 1)};
}

std::vector<float> ReadNumbers(QByteArrayView text) {
  std::vector<float> numbers;
  const char* at = text.begin();
  while (at != text.end()) {
    float number = 0;
    const auto [end, error] = std::from_chars(at, text.end(), number);
    if (error != std::errc() || !std::isfinite(number)) return {};
    numbers.push_back(number);
    at = end != text.end() ? end + 1 : end;
  }
  return numbers;
}

std::vector<QByteArrayView> Split(QByteArrayView text, char separator) {
  std::vector<QByteArrayView> parts;
  for (qsizetype end = text.indexOf(separator); end >= 0; end = text.indexOf(separator)) {
    parts.push_back(text.first(end));
    text = text.sliced(end + 1);
  }
  parts.push_back(text);
  return parts;
}

// name:number,number@picture@picture
std::vector<PixelEdit> ReadEdits(QByteArrayView text, int depth) {
  std::vector<PixelEdit> edits;
  if (depth > kDeepestNesting) return edits;
  for (const QByteArrayView word : Split(text, ';')) {
    const std::vector<QByteArrayView> parts = Split(word, '@');
    const std::vector<QByteArrayView> own = Split(parts.front(), ':');
    const PixelEditRow* row = FindPixelEdit(own.front());
    if (!row) continue;
    PixelEdit edit{row->kind, own.size() > 1 ? ReadNumbers(own[1]) : std::vector<float>()};
    for (size_t i = 1; i < parts.size(); ++i)
      edit.others.push_back(ReadSource(QByteArray::fromPercentEncoding(parts[i].toByteArray()), depth));
    if (edit.values.size() >= row->valueCount && edits.size() < kMostEdits) edits.push_back(std::move(edit));
  }
  return edits;
}

}  // namespace

QByteArray PixelEditsToText(const std::vector<PixelEdit>& edits) {
  QByteArray text;
  for (const PixelEdit& edit : edits) {
    if (!text.isEmpty()) text += ';';
    text += RowOf(edit.kind).name;
    char separator = ':';
    for (const float value : edit.values) {
      char number[32];
      const auto end = std::to_chars(number, number + sizeof number, value).ptr;
      text.append(std::exchange(separator, ',')).append(number, end - number);
    }
    for (const ImageSource& other : edit.others) text += '@' + ToText(other).toPercentEncoding();
  }
  return text;
}

std::vector<PixelEdit> PixelEditsFromText(QByteArrayView text) { return ReadEdits(text, 0); }
