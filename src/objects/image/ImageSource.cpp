#include "objects/image/ImageSource.h"

#include <charconv>
#include <mutex>

#include <QDateTime>
#include <QFileInfo>
#include <QImageReader>

#include "objects/image/PixelEdits.h"
#include "platform/LibraryFolders.h"
#include "platform/PictureCache.h"

namespace {

// More edits than anybody makes; a damaged file could ask for hours of work.
constexpr size_t kMostEdits = 1000;
constexpr int kDeepestNesting = 4;

struct FileState {
  QString path;
  qint64 modified = 0;
  qint64 size = 0;

  bool operator==(const FileState&) const = default;
};

FileState StateOf(const QString& stored) {
  const QFileInfo file(FindStoredFile(stored));
  return {file.filePath(), file.lastModified().toMSecsSinceEpoch(), file.size()};
}

Point ReadSize(const QString& path) {
  QImageReader reader(path);
  reader.setDecideFormatFromContent(true);
  const QSize size = reader.size();
  if (!size.isValid()) return {};
  const bool isOnSide = reader.transformation() & QImageIOHandler::TransformationRotate90;
  return isOnSide ? Point{size.height(), size.width()} : Point{size.width(), size.height()};
}

// Painters ask again and again; the files don't change often.
Point SizeOfFile(const FileState& state) {
  struct Known {
    FileState state;
    Point size;
  };
  static std::mutex mutex;
  static QHash<QString, Known> known;
  if (state.path.isEmpty()) return {};
  {
    const std::scoped_lock lock(mutex);
    if (const auto found = known.constFind(state.path); found != known.cend() && found->state == state)
      return found->size;
  }
  const Point size = ReadSize(state.path);
  const std::scoped_lock lock(mutex);
  known.insert(state.path, {state, size});
  return size;
}

PictureKey KeyOf(const FileState& state, std::span<const PixelEdit> edits) {
  PictureKey key("image");
  key.Add(state.path).Add(state.modified).Add(state.size);
  for (const PixelEdit& edit : edits) {
    key.Add(edit.kind).Add(edit.values.size());
    for (const float value : edit.values) key.Add(value);
    for (const ImageSource& other : edit.others) other.AddTo(key);
  }
  return key;
}

// Goes on from the longest part of the work that is still known, which mostly is all but the last edit.
Picture MakeEdited(const FileState& state, const QString& stored, std::span<const PixelEdit> edits) {
  Picture start;
  size_t done = edits.size();
  while (done > 0 && start.IsNull()) start = KnownPicture(KeyOf(state, edits.first(--done)));
  if (start.IsNull()) start = Picture::LoadStored(stored);
  if (start.IsNull()) return {};
  QImage image = start.View().copy();
  for (const PixelEdit& edit : edits.subspan(done)) {
    RowOf(edit.kind).apply(image, edit);
    if (image.isNull()) return {};
    if (image.format() != QImage::Format_ARGB32) image.convertTo(QImage::Format_ARGB32);
  }
  return Picture(image);
}

bool HasExtension(const QString& path, const char* extension) {
  return path.right(3).compare(QLatin1String(extension), Qt::CaseInsensitive) == 0;
}

}  // namespace

bool PixelEdit::operator==(const PixelEdit& other) const {
  return kind == other.kind && values == other.values && others == other.others;
}

bool ImageSource::IsMetafile() const {
  return HasExtension(m_filePath, "emf") || HasExtension(m_filePath, "wmf");
}
bool ImageSource::IsPng() const { return HasExtension(m_filePath, "png"); }

void ImageSource::EditPixels(PixelEdit edit) {
  const Repeated repeated = RowOf(edit.kind).repeated;
  if (repeated == Repeated::Replaces) RemoveEdit(edit.kind);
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

Point ImageSource::PixelSize() const {
  Point size = SizeOfFile(StateOf(m_filePath));
  for (const PixelEdit& edit : m_pixelEdits)
    if (const auto sizeAfter = RowOf(edit.kind).sizeAfter; sizeAfter && size != Point{})
      size = sizeAfter(size, edit);
  return size;
}

void ImageSource::AddTo(PictureKey& key) const {
  const PictureKey own = KeyOf(StateOf(m_filePath), m_pixelEdits);
  key.Add(own.Hash());
}

Picture ImageSource::Load(double scale) const {
  if (m_filePath.isEmpty()) return {};
  const FileState state = StateOf(m_filePath);
  if (state.path.isEmpty()) return {};
  const auto load = [&] {
    if (m_pixelEdits.empty()) return Picture::LoadStored(m_filePath);
    return CachedPicture(KeyOf(state, m_pixelEdits),
                         [&] { return MakeEdited(state, m_filePath, m_pixelEdits); });
  };
  // Small ones stay known when there is no more room for the large ones they were made from, so a page full
  // of photos is painted without decoding them again and again.
  int halvings = 0;
  for (; scale < 0.5 && halvings < 10; scale *= 2) ++halvings;
  if (halvings == 0) return load();
  return CachedPicture(KeyOf(state, m_pixelEdits).Add(halvings),
                       [&] { return Picture(load().PaintView(0.75 / (1 << halvings))); });
}

// --- As text ---

namespace {

QByteArray ToText(const ImageSource& source) {
  return source.m_filePath.toUtf8().toPercentEncoding() + '|' + PixelEditsToText(source.m_pixelEdits);
}

std::vector<PixelEdit> ReadEdits(QByteArrayView text, int depth);

ImageSource ReadSource(QByteArrayView text, int depth) {
  const qsizetype bar = text.indexOf('|');
  if (bar < 0) return {};
  const QByteArray path = QByteArray::fromPercentEncoding(text.first(bar).toByteArray());
  return {QString::fromUtf8(path), ReadEdits(text.sliced(bar + 1), depth + 1)};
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
