#pragma once

#include <initializer_list>

#include <QByteArray>
#include <QRect>

// Metafiles for tests, put together record by record.

// Counts in pixels of a screen with 96 of them an inch, which are page units.
class EmfFile {
public:
  using Numbers = std::initializer_list<qint32>;

  EmfFile& Add(quint32 type, Numbers numbers = {}, const QByteArray& rest = {}) {
    Put(m_records, static_cast<qint32>(type));
    Put(m_records, static_cast<qint32>(8 + 4 * static_cast<qsizetype>(numbers.size()) + rest.size()));
    for (const qint32 number : numbers) Put(m_records, number);
    m_records += rest;
    return *this;
  }
  EmfFile& Brush(qint32 number, qint32 color) { return Add(39, {number, 0, color, 0}).Add(37, {number}); }
  EmfFile& Pen(qint32 number, qint32 width, qint32 color) {
    return Add(38, {number, 0, width, 0, color}).Add(37, {number});
  }
  EmfFile& WithoutPen() { return Add(37, {static_cast<qint32>(0x80000008)}); }

  QByteArray Finish(QSize size) const {
    constexpr qint32 kPixels = 960, kMillimetres = 254;
    const auto hundredths = [](int units) { return units * 2540 / 96; };
    QByteArray file;
    for (const qint32 number : {1,
                                108,
                                0,
                                0,
                                size.width(),
                                size.height(),
                                0,
                                0,
                                hundredths(size.width()),
                                hundredths(size.height()),
                                0x464D4520,
                                0x10000,
                                0,
                                0,
                                16,
                                0,
                                0,
                                0,
                                kPixels,
                                kPixels,
                                kMillimetres,
                                kMillimetres,
                                0,
                                0,
                                0,
                                0,
                                0})
      Put(file, number);
    return file + m_records + EmfFile().Add(14, {0, 16, 20}).m_records;
  }

private:
  static void Put(QByteArray& bytes, qint32 number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
  }

  QByteArray m_records;
};

class WmfFile {
public:
  using Numbers = std::initializer_list<int>;

  WmfFile& Add(quint16 type, Numbers numbers = {}) {
    const auto size = static_cast<int>(numbers.size()) + 3;
    Put(m_records, size & 0xFFFF);
    Put(m_records, size >> 16);
    Put(m_records, type);
    for (const int number : numbers) Put(m_records, number);
    return *this;
  }

  // An older kind tells neither size nor resolution.
  QByteArray Finish() const {
    QByteArray file;
    for (const int number : {1, 9, 0x300, 0, 0, 8, 0, 0, 0}) Put(file, number);
    return file + m_records + WmfFile().Add(0).m_records;
  }
  QByteArray Finish(const QRect& box, int unitsPerInch) const {
    QByteArray header;
    for (const int number : {0xCDD7, 0x9AC6, 0, box.left(), box.top(), box.left() + box.width(),
                             box.top() + box.height(), unitsPerInch, 0, 0, 0})
      Put(header, number);
    return header + Finish();
  }

private:
  static void Put(QByteArray& bytes, int number) {
    bytes += static_cast<char>(number & 0xFF);
    bytes += static_cast<char>(number >> 8 & 0xFF);
  }

  QByteArray m_records;
};
