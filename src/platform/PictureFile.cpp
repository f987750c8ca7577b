#include "platform/PictureFile.h"

#include <atomic>
#include <mutex>

#include <QBuffer>
#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QImageReader>

#include "platform/ColourProfile.h"
#include "platform/LibraryFolders.h"
#include "platform/PictureCache.h"
#include "platform/QuickPng.h"
#include "platform/SvgLinks.h"
#include "platform/metafile/Metafile.h"

namespace {

constexpr qint64 kLargestFile = 500'000'000;

// Whether the reader would make such a picture smaller without a look at what its pixels mean: a palette
// holds no colours between its own, and clear pixels have a colour, too, which would come to show at the
// edges.
bool IsHalvedWhole(QImage::Format format) {
  if (format == QImage::Format_Indexed8) return true;
  if (format == QImage::Format_Invalid) return false;
  const QPixelFormat pixel = QImage::toPixelFormat(format);
  return pixel.alphaUsage() == QPixelFormat::UsesAlpha &&
         pixel.premultiplied() == QPixelFormat::NotPremultiplied;
}

int HalvedLength(int length, int halvings) {
  for (; halvings > 0; --halvings) length = (length + 1) / 2;
  return length;
}

// A drawing is sharp at every size. These are powers of two, so that few are kept.
double SharpScale(double scale) { return std::clamp(std::exp2(std::ceil(std::log2(scale))), 1.0 / 64, 16.0); }

Picture PaintDrawing(const QByteArray& file, double scale, QString* reason) {
  constexpr double kLongestSide = 8000;
  const Metafile drawing = Metafile::Read(file, reason);
  if (drawing.IsNull()) return {};
  scale =
      std::min(SharpScale(scale), kLongestSide / std::max(drawing.Size().width(), drawing.Size().height()));
  QImage image((drawing.Size() * scale).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return {};
  image.fill(Qt::transparent);
  QPainter painter(&image);
  drawing.Paint(painter, image.rect());
  painter.end();
  return Picture(image);
}

// What the toolkit's readers take it for. Empty for what they can't read.
QByteArray FormatOf(const QByteArray& file) {
  QBuffer device;
  device.setData(file);
  device.open(QIODevice::ReadOnly);
  return QImageReader::imageFormat(&device);
}

bool IsSvg(const QByteArray& format) { return format.startsWith("svg"); }

// Painters on all cores would unpack as many of the largest pictures at once, so those take turns.
std::unique_lock<std::mutex> TurnFor(double pixels) {
  static std::mutex ofLarge;
  constexpr double kLarge = 60e6;
  return pixels > kLarge ? std::unique_lock(ofLarge) : std::unique_lock<std::mutex>();
}

// What the toolkit's readers may see of a picture, whoever made it. A drawing's own pictures are unpacked
// before it tells its size: `pixels` is how many they have.
QByteArray ReadablePart(const QByteArray& file, double& pixels) {
  return IsSvg(FormatOf(file)) ? WithoutLinkedFiles(file, &pixels) : file;
}

// Whether its beginning tells that no pixel can be clear.
bool HasOnlyColours(const QByteArray& file) {
  QBuffer device;
  device.setData(file);
  device.open(QIODevice::ReadOnly);
  QImageReader reader(&device);
  return reader.format() == "jpeg" || reader.imageFormat() == QImage::Format_RGB32;
}

bool IsShipped(const QString& path) {
  return !path.isEmpty() && path.startsWith(QDir::cleanPath(CurrentLibraryRoots().program) + u'/');
}

// Without transparency where there is none.
QByteArray PngOf(const QImage& pixels) {
  const bool isOpaque = Picture(pixels).PaintView().format() == QImage::Format_RGB32;
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  pixels.convertToFormat(isOpaque ? QImage::Format_RGB32 : QImage::Format_ARGB32)
      .save(&file, "PNG", kQuickPngQuality);
  return file.data();
}

}  // namespace

bool HoldsPixels(const QByteArray& file) {
  const QByteArray format = FormatOf(file);
  return !format.isEmpty() && !IsSvg(format);
}

int HalvingsFor(double scale) {
  constexpr int kMost = 10;
  int halvings = 0;
  for (; scale <= 0.5 && halvings < kMost; scale *= 2) ++halvings;
  return halvings;
}

Picture DecodePicture(const QByteArray& file, double scale, QString* reason) {
  if (Metafile::IsMetafile(file)) return PaintDrawing(file, scale, reason);
  // In megabytes, for all readers: big posters load, but a damaged size can't take all memory.
  static const bool isLimitSet = (QImageReader::setAllocationLimit(2048), true);
  Q_UNUSED(isLimitSet);
  double inDrawing = 0;
  QBuffer device;
  device.setData(ReadablePart(file, inDrawing));
  device.open(QIODevice::ReadOnly);
  QImageReader reader(&device);
  reader.setDecideFormatFromContent(true);
  reader.setAutoTransform(true);
  const int halvings = HalvingsFor(scale);
  const auto halved = [&](QSize size) {
    return QSize(HalvedLength(size.width(), halvings), HalvedLength(size.height(), halvings));
  };
  const bool isPhotograph = reader.format() == "jpeg";
  std::unique_lock turn = TurnFor(inDrawing);
  // Photographs come as small as they are wanted.
  if (!turn && !(isPhotograph && halvings > 0))
    turn = TurnFor(static_cast<double>(reader.size().width()) * reader.size().height());
  const bool isHalvedWhole = halvings > 0 && IsHalvedWhole(reader.imageFormat());
  if (const QSize size = reader.size(); halvings > 0 && size.isValid() && !isHalvedWhole)
    reader.setScaledSize(halved(size));
  QImage image = InStandardColours(reader.read());
  if (isHalvedWhole && !image.isNull())
    image = image.convertToFormat(QImage::Format_ARGB32_Premultiplied)
                .scaled(halved(image.size()), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  const Picture picture(std::move(image), isPhotograph);
  if (picture.IsNull() && reason) *reason = reader.errorString();
  return picture;
}

// The bytes and all that follows from them, each found at its first use.
class PictureFile::Content {
public:
  static std::shared_ptr<const Content> Read(const QString& path);

  explicit Content(QByteArray bytes) : m_bytes(std::move(bytes)) {}
  struct AsText {
    QByteArray base64;
  };
  explicit Content(AsText text) : m_text(std::move(text.base64)) {}
  explicit Content(const QImage& pixels)
      : m_pixels(InStandardColours(pixels)),
        m_pixelSize{pixels.width(), pixels.height()},
        m_pixelKey(NextPixelKey()) {}

  const QByteArray& Bytes() const {
    std::call_once(m_decoding, [this] {
      if (const QImage pixels = Pixels(); !pixels.isNull()) {
        m_bytes = PngOf(pixels);
        const std::scoped_lock lock(m_pixelsMutex);
        m_pixels = {};
      }
      if (m_bytes.isEmpty()) m_bytes = QByteArray::fromBase64(m_text);
    });
    return m_bytes;
  }
  const QByteArray& Text() const {
    std::call_once(m_encoding, [this] {
      if (m_text.isEmpty()) m_text = Bytes().toBase64();
    });
    return m_text;
  }
  const QByteArray& Hash() const {
    std::call_once(m_hashing,
                   [this] { m_hash = QCryptographicHash::hash(Bytes(), QCryptographicHash::Sha1).toHex(); });
    return m_hash;
  }
  Point Size() const {
    std::call_once(m_measuring, [this] { m_size = Measure(); });
    return m_size;
  }
  // Some kinds tell their size only as a whole.
  bool IsPicture() const { return Size() != Point() || !Load(1).IsNull(); }
  bool IsOpaque() const {
    std::call_once(m_looking, [this] {
      m_isOpaque = (m_pixelKey.isEmpty() && HasOnlyColours(Bytes())) ||
                   Load(1).PaintView().format() == QImage::Format_RGB32;
    });
    return m_isOpaque;
  }
  Picture Load(double scale) const {
    if (m_pixelKey.isEmpty() && Metafile::IsMetafile(Bytes()))
      return CachedPicture(KeyOf(0).Add(SharpScale(scale)), [&] { return DecodePicture(Bytes(), scale); });
    const int halvings = HalvingsFor(scale);
    return CachedPicture(KeyOf(halvings), [&] { return Decode(halvings); });
  }

private:
  // Pixels have a name of their own: their hash would wait until they are packed.
  static QByteArray NextPixelKey() {
    static std::atomic<int> count = 0;
    return "pixels " + QByteArray::number(++count);
  }
  PictureKey KeyOf(int halvings) const {
    const QByteArray& name = m_pixelKey.isEmpty() ? Hash() : m_pixelKey;
    return PictureKey("file").Add(std::string_view(name)).Add(halvings);
  }
  QImage Pixels() const {
    const std::scoped_lock lock(m_pixelsMutex);
    return m_pixels;
  }
  Point Measure() const;
  Picture Decode(int halvings) const;

  mutable std::once_flag m_decoding, m_encoding, m_hashing, m_measuring, m_looking;
  mutable std::mutex m_pixelsMutex;
  mutable QImage m_pixels;  // until there are bytes
  const Point m_pixelSize;
  const QByteArray m_pixelKey;
  mutable QByteArray m_bytes, m_text, m_hash;
  mutable Point m_size;
  mutable bool m_isOpaque = false;
};

// Objects name the same file again and again.
std::shared_ptr<const PictureFile::Content> PictureFile::Content::Read(const QString& path) {
  struct Known {
    QDateTime modified;
    qint64 size = 0;
    std::weak_ptr<const Content> content;
  };
  static std::mutex mutex;
  static QHash<QString, Known> files;
  const QFileInfo info(path);
  if (path.isEmpty() || !info.isFile() || info.size() > kLargestFile) return nullptr;
  const std::scoped_lock lock(mutex);
  Known& known = files[path];
  std::shared_ptr<const Content> content = known.content.lock();
  if (content && known.modified == info.lastModified() && known.size == info.size()) return content;
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) return nullptr;
  // Some files of the system tell no size and don't end.
  content = std::make_shared<const Content>(file.read(info.size()));
  known = {info.lastModified(), info.size(), content};
  return content;
}

Point PictureFile::Content::Measure() const {
  if (m_pixelSize != Point{}) return m_pixelSize;
  if (const Metafile drawing = Metafile::IsMetafile(Bytes()) ? Metafile::Read(Bytes()) : Metafile();
      !drawing.IsNull())
    return {qRound(drawing.Size().width()), qRound(drawing.Size().height())};
  double inDrawing = 0;
  QBuffer device;
  device.setData(ReadablePart(Bytes(), inDrawing));
  device.open(QIODevice::ReadOnly);
  QImageReader reader(&device);
  reader.setDecideFormatFromContent(true);
  const std::unique_lock turn = TurnFor(inDrawing);
  const QSize size = reader.size();
  if (!size.isValid()) return {};
  const bool isOnSide = reader.transformation() & QImageIOHandler::TransformationRotate90;
  return isOnSide ? Point{size.height(), size.width()} : Point{size.width(), size.height()};
}

// From the next larger one that is known, so that zooming out decodes nothing.
Picture PictureFile::Content::Decode(int halvings) const {
  // With pixels of its own: a view would keep all of the larger one.
  const auto halved = [](const Picture& larger, int times) {
    return Picture(larger.PaintView(ScaleFor(times)).copy(), larger.IsPhotograph());
  };
  for (int larger = halvings - 1; larger >= 0; --larger)
    if (const Picture known = KnownPicture(KeyOf(larger)); !known.IsNull())
      return halved(known, halvings - larger);
  if (const Picture pixels(Pixels()); !pixels.IsNull())
    return halvings == 0 ? pixels : halved(pixels, halvings);
  return DecodePicture(Bytes(), ScaleFor(halvings));
}

// What a name stands for, found when somebody looks.
struct PictureFile::Source {
  QString stored;
  QString path;  // where somebody chose it
  std::once_flag once;
  std::shared_ptr<const Content> content;
  bool isShipped = false;
};

PictureFile::PictureFile(const QString& stored) : m_name(stored) {
  if (stored.isEmpty()) return;
  m_source = std::make_shared<Source>();
  m_source->stored = stored;
}

PictureFile PictureFile::At(const QString& path) {
  PictureFile file(ToStoredPath(path));
  if (file.m_source) file.m_source->path = path;
  return file;
}

PictureFile::PictureFile(const QString& name, const QByteArray& bytes) : m_name(name) {
  m_source = std::make_shared<Source>();
  m_source->content = std::make_shared<const Content>(bytes);
}

PictureFile::PictureFile(const QString& name, const QImage& pixels) : m_name(name) {
  m_source = std::make_shared<Source>();
  m_source->content = std::make_shared<const Content>(pixels);
}

PictureFile PictureFile::FromText(const QByteArray& base64) {
  PictureFile file;
  file.m_source = std::make_shared<Source>();
  file.m_source->content = std::make_shared<const Content>(Content::AsText{base64});
  return file;
}

const PictureFile::Content* PictureFile::Get() const {
  if (!m_source) return nullptr;
  std::call_once(m_source->once, [this] {
    if (m_source->content) return;
    const QString path = Path();
    m_source->content = Content::Read(path);
    m_source->isShipped = IsShipped(path);
  });
  return m_source->content.get();
}

bool PictureFile::operator==(const PictureFile& other) const {
  return m_name == other.m_name && (m_source == other.m_source || Hash() == other.Hash());
}

QString PictureFile::Path() const {
  if (!m_source) return {};
  return m_source->path.isEmpty() ? FindStoredFile(m_source->stored) : m_source->path;
}

bool PictureFile::HasEnding(const char* ending) const {
  return m_name.right(3).compare(QLatin1String(ending), Qt::CaseInsensitive) == 0;
}

QByteArray PictureFile::Bytes() const { return Get() ? Get()->Bytes() : QByteArray(); }
QByteArray PictureFile::Hash() const { return Get() ? Get()->Hash() : QByteArray(); }
QByteArray PictureFile::Text() const { return Get() ? Get()->Text() : QByteArray(); }

bool PictureFile::GoesAlong() const {
  const bool isFromDisk = m_source && !m_source->stored.isEmpty();
  return Get() && !m_source->isShipped && (!isFromDisk || Get()->IsPicture());
}

Point PictureFile::Size() const { return Get() ? Get()->Size() : Point(); }
bool PictureFile::IsOpaque() const { return Get() && Get()->IsOpaque(); }
Picture PictureFile::Load(double scale) const { return Get() ? Get()->Load(scale) : Picture(); }
