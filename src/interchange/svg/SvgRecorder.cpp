#include "interchange/svg/SvgRecorder.h"

#include <cmath>
#include <optional>

#include <QBuffer>
#include <QImageReader>
#include <QPainter>

#include "interchange/svg/SvgWords.h"
#include "platform/ColourProfile.h"
#include "platform/QuickPng.h"

namespace {

constexpr double kDotsPerInch = 300;

// How many decimals a share of one needs to give back its step of 255.
QString Share(double value) { return SvgNumber(std::round(value * 1000) / 1000); }

QString Paint(const char* property, const QString& value) {
  return QLatin1String(property) + u':' + value + u';';
}

QString ColourPaint(const char* property, const QColor& colour, double opacity) {
  QString style = Paint(property, colour.name());
  const double alpha = colour.alphaF() * opacity;
  if (alpha < 1) style += QLatin1String(property) + QLatin1String("-opacity:") + Share(alpha) + u';';
  return style;
}

bool IsSimilarity(const QTransform& matrix) {
  const double a = std::hypot(matrix.m11(), matrix.m12()), b = std::hypot(matrix.m21(), matrix.m22());
  const double slant = matrix.m11() * matrix.m21() + matrix.m12() * matrix.m22();
  return matrix.isAffine() && std::abs(a - b) < 1e-6 * (a + b) && std::abs(slant) < 1e-6 * a * b;
}

// Many programs refuse files with a text of ten million letters, which four for three bytes come to.
constexpr qsizetype kLargestPicture = 7'000'000;

QString DataLink(const char* type, const QByteArray& base64) {
  return QStringLiteral("data:image/%1;base64,").arg(QLatin1String(type)) + QString::fromLatin1(base64);
}

QString LinkTo(QImage image, bool mayLoseDetail) {
  constexpr int kJpegQuality = 90;
  const bool isJpeg = mayLoseDetail && !image.hasAlphaChannel();
  while (true) {
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    image.save(&file, isJpeg ? "JPG" : "PNG", isJpeg ? kJpegQuality : kQuickPngQuality);
    if (file.size() <= kLargestPicture) return DataLink(isJpeg ? "jpeg" : "png", file.data().toBase64());
    image =
        image.scaled((image.size() / 2).expandedTo({1, 1}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  }
}

// Nothing for files that other programs don't read or show upright and in the same colours.
QString LinkTo(const PictureFile& picture) {
  QByteArray bytes = picture.Bytes();
  QBuffer file(&bytes);
  QImageReader reader(&file);
  const QByteArray type = reader.format();
  const bool isKnown = type == "jpeg" || type == "png";
  if (!isKnown || reader.transformation() != QImageIOHandler::TransformationNone) return {};
  if (bytes.size() > kLargestPicture) return {};
  // Small, a photo is read in a moment.
  reader.setScaledSize((reader.size() / 8).expandedTo({1, 1}));
  return HasProfile(reader.read()) ? QString() : DataLink(type.constData(), picture.Text());
}

}  // namespace

class SvgPaintEngine final : public RecordingEngine {
public:
  void BeginObject(const QString& id, SvgRecorder::Words words, const PictureFile& shown) {
    m_object = id;
    m_words = words;
    m_shown = shown;
  }
  std::vector<SvgElement> Take() {
    FinishWords();
    m_lastFill.clear();
    return std::exchange(m_elements, {});
  }

  bool TakeWords(const PaintedWords& words) {
    using enum SvgRecorder::Words;
    if (m_words == Letters) return false;
    if (AlphaOf(words.color) == 0 || IsClippedAway()) return true;
    m_lastFill.clear();
    const bool isNew = !m_text || (m_words == Pieces && words.isFirst);
    if (!isNew && m_text->Add(words)) return true;
    FinishWords();
    m_text.emplace(words);
    return m_text->Add(words);
  }

  // --- Named parts: what is painted in one becomes an element of its name ---
  void BeginPart(const QString& name) {
    FinishWords();
    m_lastFill.clear();
    m_parts.push_back({m_object + name, m_elements.size()});
  }
  void EndPart() {
    FinishWords();
    m_lastFill.clear();
    const auto [id, start] = m_parts.back();
    m_parts.pop_back();
    const auto first = m_elements.begin() + static_cast<std::ptrdiff_t>(start);
    if (first == m_elements.end()) return;
    SvgElement part{QStringLiteral("g")};
    part.children.assign(std::make_move_iterator(first), std::make_move_iterator(m_elements.end()));
    m_elements.erase(first, m_elements.end());
    m_elements.push_back(Named(std::move(part), id));
  }
  const std::vector<SvgElement>& Definitions() const { return m_definitions; }

  void drawPath(const QPainterPath& path) override {
    if (m_brush.style() != Qt::NoBrush) Fill(path, m_brush);
    if (m_pen.style() == Qt::NoPen) return;
    const bool isPlain = m_pen.style() == Qt::SolidLine || m_pen.style() == Qt::CustomDashLine;
    if (m_pen.brush().style() == Qt::SolidPattern && isPlain && IsSimilarity(m_toPage))
      Stroke(path);
    else
      Fill(QPainterPathStroker(m_pen).createStroke(path), m_pen.brush());
  }

  void drawImage(const QRectF& box, const QImage& image, const QRectF& part,
                 Qt::ImageConversionFlags) override {
    if (image.isNull() || IsClippedAway()) return;
    const QRect pixels = part.toAlignedRect();
    const bool isWhole = pixels == image.rect();
    // Shadows are pictures, too, and see-through where a photo isn't.
    const bool isShown = isWhole && !m_shown.IsEmpty() && image.hasAlphaChannel() != m_shown.IsOpaque();
    QString link = isShown ? LinkTo(m_shown) : QString();
    if (link.isEmpty()) link = LinkTo(isWhole ? image : image.copy(pixels), m_mayLoseDetail);
    AddPicture(link, box, m_toPage, m_opacity);
  }

protected:
  void ClipChanged() override {
    FinishWords();
    m_clipLink.clear();
    m_lastFill.clear();
  }

private:
  // Words lie where they were painted among the other things.
  void FinishWords() {
    if (!m_text) return;
    SvgElement text = m_text->Element();
    const bool isEmpty = m_text->IsEmpty();
    m_text.reset();
    if (!isEmpty) Add(std::move(text));
  }

  QString Define(SvgElement element, const char* prefix) {
    const QString id = QLatin1String(prefix) + QString::number(m_definitions.size() + 1);
    element.attributes.insert(element.attributes.begin(), {QStringLiteral("id"), id});
    m_definitions.push_back(std::move(element));
    return QStringLiteral("url(#%1)").arg(id);
  }

  // Clips come often, but few things are painted under some of them.
  QString ClipLink() {
    if (!m_clip || !m_clipLink.isEmpty()) return m_clipLink;
    SvgElement area{QStringLiteral("path"), {{QStringLiteral("d"), SvgPathData(*m_clip)}}};
    if (m_clip->fillRule() == Qt::OddEvenFill)
      area.attributes.emplace_back(QStringLiteral("clip-rule"), QStringLiteral("evenodd"));
    SvgElement clip{QStringLiteral("clipPath")};
    clip.children.push_back(std::move(area));
    return m_clipLink = Define(std::move(clip), "clip");
  }

  void Add(SvgElement element) {
    FinishWords();
    if (const QString clip = ClipLink(); !clip.isEmpty())
      element.attributes.emplace_back(QStringLiteral("clip-path"), clip);
    m_elements.push_back(std::move(element));
  }

  void AddPath(const QString& data, const QString& style) {
    Add({QStringLiteral("path"), {{QStringLiteral("style"), style}, {QStringLiteral("d"), data}}});
  }

  void Fill(const QPainterPath& path, const QBrush& brush) {
    if (!Shows(path, brush)) return;
    const QPainterPath onPage = m_toPage.map(path);
    QString style;
    if (brush.style() == Qt::SolidPattern)
      style = ColourPaint("fill", brush.color(), m_opacity);
    else if (brush.style() == Qt::LinearGradientPattern && m_toPage.isAffine())
      style = Paint("fill", GradientLink(brush)) +
              (m_opacity < 1 ? Paint("fill-opacity", Share(m_opacity)) : QString());
    else
      return AddAsPicture(onPage.boundingRect(), [&](QPainter& painter) { painter.fillPath(path, brush); });
    if (path.fillRule() == Qt::OddEvenFill) style += Paint("fill-rule", QStringLiteral("evenodd"));
    const QString data = SvgPathData(onPage);
    AddPath(data, Paint("stroke", QStringLiteral("none")) + style);
    m_lastFill = data;
    m_lastFillStyle = style;
  }

  QString GradientLink(const QBrush& brush) {
    const auto& gradient = *static_cast<const QLinearGradient*>(brush.gradient());
    SvgElement element{QStringLiteral("linearGradient"),
                       {{QStringLiteral("gradientUnits"), QStringLiteral("userSpaceOnUse")},
                        {QStringLiteral("x1"), SvgNumber(gradient.start().x())},
                        {QStringLiteral("y1"), SvgNumber(gradient.start().y())},
                        {QStringLiteral("x2"), SvgNumber(gradient.finalStop().x())},
                        {QStringLiteral("y2"), SvgNumber(gradient.finalStop().y())}}};
    if (gradient.spread() == QGradient::RepeatSpread)
      element.attributes.emplace_back(QStringLiteral("spreadMethod"), QStringLiteral("repeat"));
    if (const QTransform matrix = brush.transform() * m_toPage; !matrix.isIdentity())
      element.attributes.emplace_back(QStringLiteral("gradientTransform"), SvgMatrix(matrix));
    for (const auto& [position, colour] : gradient.stops()) {
      element.children.push_back(
          {QStringLiteral("stop"),
           {{QStringLiteral("offset"), QString::number(position, 'g', 6)},
            {QStringLiteral("style"),
             Paint("stop-color", colour.name()) + Paint("stop-opacity", Share(colour.alphaF()))}}});
    }
    return Define(std::move(element), "gradient");
  }

  void Stroke(const QPainterPath& path) {
    if (path.isEmpty() || m_pen.color().alpha() == 0 || IsClippedAway()) return;
    const double scale = std::sqrt(std::abs(m_toPage.determinant()));
    // One of no width is as thin as a page unit.
    const double width = m_pen.widthF() > 0 ? m_pen.widthF() * scale : 1;
    QString style = ColourPaint("stroke", m_pen.color(), m_opacity) + Paint("stroke-width", SvgNumber(width));
    if (m_pen.capStyle() != Qt::FlatCap)
      style += Paint("stroke-linecap",
                     m_pen.capStyle() == Qt::RoundCap ? QStringLiteral("round") : QStringLiteral("square"));
    if (m_pen.joinStyle() == Qt::RoundJoin || m_pen.joinStyle() == Qt::BevelJoin)
      style += Paint("stroke-linejoin",
                     m_pen.joinStyle() == Qt::RoundJoin ? QStringLiteral("round") : QStringLiteral("bevel"));
    else
      style += Paint("stroke-miterlimit", SvgNumber(std::max(m_pen.miterLimit(), 1.0)));
    if (m_pen.style() == Qt::CustomDashLine) {
      QStringList dashes;
      for (const qreal length : m_pen.dashPattern()) dashes += SvgNumber(length * width);
      style += Paint("stroke-dasharray", dashes.join(u','));
      if (m_pen.dashOffset() != 0) style += Paint("stroke-dashoffset", SvgNumber(m_pen.dashOffset() * width));
    }
    const QString data = SvgPathData(m_toPage.map(path));
    const bool isAroundFill = !m_elements.empty() && data == m_lastFill;
    if (isAroundFill) m_elements.pop_back();
    AddPath(data, style + (isAroundFill ? m_lastFillStyle : Paint("fill", QStringLiteral("none"))));
    m_lastFill.clear();
  }

  void AddPicture(const QString& link, const QRectF& box, const QTransform& toPage, double opacity) {
    m_lastFill.clear();
    if (box.isEmpty() || IsClippedAway()) return;
    SvgElement picture{QStringLiteral("image"),
                       {{QStringLiteral("x"), SvgNumber(box.x())},
                        {QStringLiteral("y"), SvgNumber(box.y())},
                        {QStringLiteral("width"), SvgNumber(box.width())},
                        {QStringLiteral("height"), SvgNumber(box.height())},
                        {QStringLiteral("preserveAspectRatio"), QStringLiteral("none")},
                        {QStringLiteral("xlink:href"), link}}};
    if (opacity < 1) picture.attributes.emplace_back(QStringLiteral("opacity"), Share(opacity));
    if (toPage.isIdentity()) return Add(std::move(picture));
    picture.attributes.emplace_back(QStringLiteral("transform"), SvgMatrix(toPage));
    if (!m_clip) return Add(std::move(picture));
    // The clip counts from the page, not from the picture.
    SvgElement group{QStringLiteral("g")};
    group.children.push_back(std::move(picture));
    Add(std::move(group));
  }

  void AddAsPicture(const QRectF& area, const std::function<void(QPainter&)>& paint) {
    const Substitute substitute = PaintSubstitute(area, 1, kDotsPerInch, paint);
    if (substitute.picture.isNull()) return m_lastFill.clear();
    AddPicture(LinkTo(substitute.picture, false), substitute.box, {}, m_opacity);
  }

  std::vector<SvgElement> m_elements;
  std::vector<SvgElement> m_definitions;
  // Of the last element, while that is a plain area.
  QString m_lastFill;
  QString m_lastFillStyle;

  QString m_clipLink;

  std::optional<SvgWords> m_text;
  SvgRecorder::Words m_words = SvgRecorder::Words::Letters;
  QString m_object;
  PictureFile m_shown;
  struct Part {
    QString id;
    size_t start;
  };
  std::vector<Part> m_parts;
};

SvgRecorder::SvgRecorder() : m_engine(std::make_unique<SvgPaintEngine>()) {}
SvgRecorder::~SvgRecorder() = default;

void SvgRecorder::BeginObject(const QString& id, Words words, const PictureFile& shown) {
  m_engine->BeginObject(id, words, shown);
}
std::vector<SvgElement> SvgRecorder::Take() { return m_engine->Take(); }
const std::vector<SvgElement>& SvgRecorder::Definitions() const { return m_engine->Definitions(); }
QPaintEngine* SvgRecorder::paintEngine() const { return m_engine.get(); }
bool SvgRecorder::TakeWords(const PaintedWords& words) { return m_engine->TakeWords(words); }
void SvgRecorder::BeginPart(const QString& name) { m_engine->BeginPart(name); }
void SvgRecorder::EndPart() { m_engine->EndPart(); }
