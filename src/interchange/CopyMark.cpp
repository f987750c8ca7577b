#include "interchange/CopyMark.h"

#include <QUuid>

namespace {

const QString kType = QStringLiteral("application/x-tavorin-copy");

QByteArray& LatestName() {
  static QByteArray name;
  return name;
}

}  // namespace

void CopyMark::Put(QMimeData& data, Point size, bool isKept) {
  const QByteArray name =
      isKept ? QUuid::createUuid().toByteArray(QUuid::WithoutBraces) : QByteArray("picture");
  if (isKept) LatestName() = name;
  data.setData(kType, name + ' ' + QByteArray::number(size.x) + ' ' + QByteArray::number(size.y));
}

bool CopyMark::IsLatest(const QMimeData& data) {
  const QByteArray name = data.data(kType).split(' ').first();
  return !name.isEmpty() && name == LatestName();
}

std::optional<Point> CopyMark::SizeOf(const QMimeData& data) {
  const QList<QByteArray> parts = data.data(kType).split(' ');
  if (parts.size() != 3) return {};
  const Point size{parts[1].toInt(), parts[2].toInt()};
  constexpr int kMost = 100'000;
  if (size.x < 1 || size.y < 1 || size.x > kMost || size.y > kMost) return {};
  return size;
}
