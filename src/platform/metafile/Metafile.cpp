#include "platform/metafile/Metafile.h"

#include <QObject>
#include <QPicture>

#include "platform/metafile/MetafilePlayers.h"

namespace {

using Layout = QString (*)(const MetafileBytes&, MetafileLayout&);
using Play = void (*)(const MetafileBytes&, MetafileContext&);

constexpr quint32 kEmfHeader = 1, kEmfSignature = 0x464D4520, kPlaceableKey = 0x9AC6CDD7;

bool IsEmf(const MetafileBytes& file) {
  return file.Count(0) == kEmfHeader && file.Count(40) == kEmfSignature;
}

bool IsWmf(const MetafileBytes& file) {
  if (file.Count(0) == kPlaceableKey) return true;
  const quint16 place = file.Word(0), version = file.Word(4);
  return (place == 1 || place == 2) && file.Word(2) == 9 && (version == 0x0100 || version == 0x0300);
}

}  // namespace

struct Metafile::Drawing {
  QByteArray file;
  MetafileLayout layout;
  Play play = nullptr;

  // The painter counts as the picture does.
  void PlayOn(QPainter& painter) const {
    MetafileContext context(painter, layout.deviceToPicture);
    context.State().mapping = layout.mapping;
    context.MappingChanged();
    play(MetafileBytes(file), context);
  }

  // For files that don't tell their size.
  QRectF PaintedArea() const {
    QPicture recorded;
    QPainter painter(&recorded);
    PlayOn(painter);
    painter.end();
    return recorded.boundingRect();
  }
};

bool Metafile::IsMetafile(QByteArrayView file) {
  const MetafileBytes bytes(file);
  return IsEmf(bytes) || IsWmf(bytes);
}

Metafile Metafile::Read(const QByteArray& file, QString* reason) {
  const MetafileBytes bytes(file);
  const bool isEmf = IsEmf(bytes);
  auto drawing = std::make_shared<Drawing>(Drawing{file, {}, isEmf ? PlayEmf : PlayWmf});
  QString problem = isEmf          ? ReadEmfLayout(bytes, drawing->layout)
                    : IsWmf(bytes) ? ReadWmfLayout(bytes, drawing->layout)
                                   : QObject::tr("it is no metafile.");
  MetafileLayout& layout = drawing->layout;
  if (problem.isEmpty() && layout.size.isEmpty()) {
    const QRectF area = drawing->PaintedArea();
    if (area.isEmpty()) problem = QObject::tr("it shows nothing.");
    layout.size = area.size();
    layout.deviceToPicture *= QTransform::fromTranslate(-area.x(), -area.y());
  }
  Metafile result;
  if (problem.isEmpty()) {
    constexpr double kSmallest = 1, kLargest = 100'000;
    const QSizeF size = layout.size.expandedTo({kSmallest, kSmallest}).boundedTo({kLargest, kLargest});
    layout.deviceToPicture *=
        QTransform::fromScale(size.width() / layout.size.width(), size.height() / layout.size.height());
    layout.size = size;
    result.m_drawing = std::move(drawing);
  }
  if (reason) *reason = problem;
  return result;
}

QSizeF Metafile::Size() const { return m_drawing ? m_drawing->layout.size : QSizeF(1, 1); }

void Metafile::Paint(QPainter& painter, const QRectF& box) const {
  if (IsNull() || box.isEmpty()) return;
  painter.save();
  painter.translate(box.topLeft());
  painter.scale(box.width() / Size().width(), box.height() / Size().height());
  m_drawing->PlayOn(painter);
  painter.restore();
}
