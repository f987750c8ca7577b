#pragma once

#include <cstring>

#include <QByteArrayView>
#include <QPolygonF>
#include <QRectF>

// Bytes that nobody vouches for: what lies outside them reads as 0.
class MetafileBytes {
public:
  MetafileBytes() = default;
  explicit MetafileBytes(QByteArrayView bytes) : m_bytes(bytes) {}

  qsizetype Size() const { return m_bytes.size(); }

  template <class Number>
  Number Get(qint64 at) const {
    Number number{};
    if (at >= 0 && at <= Size() - static_cast<qint64>(sizeof(Number)))
      std::memcpy(&number, m_bytes.data() + at, sizeof(Number));
    return number;
  }
  qint32 Long(qint64 at) const { return Get<qint32>(at); }
  quint32 Count(qint64 at) const { return Get<quint32>(at); }
  qint16 Short(qint64 at) const { return Get<qint16>(at); }
  quint16 Word(qint64 at) const { return Get<quint16>(at); }
  double Float(qint64 at) const {
    const auto number = Get<float>(at);
    return qIsFinite(number) ? number : 0;
  }

  // Empty unless all of it is there.
  QByteArrayView Part(qint64 at, qint64 size) const {
    return at >= 0 && size >= 0 && at <= Size() && size <= Size() - at ? m_bytes.sliced(at, size)
                                                                       : QByteArrayView();
  }
  QByteArrayView From(qint64 at) const { return Part(at, Size() - at); }

  // --- Places, as numbers of that width: x before y ---
  template <class Number>
  QPointF Place(qint64 at) const {
    return QPointF(Get<Number>(at), Get<Number>(at + static_cast<qint64>(sizeof(Number))));
  }
  // As many as there are, at most `count`.
  template <class Number>
  QPolygonF Places(qint64 at, qint64 count) const {
    constexpr qint64 kSize = 2 * sizeof(Number);
    QPolygonF places;
    count = std::min(count, std::max<qint64>(Size() - at, 0) / kSize);
    places.reserve(count);
    for (qint64 i = 0; i < count; ++i) places << Place<Number>(at + i * kSize);
    return places;
  }

private:
  QByteArrayView m_bytes;
};
