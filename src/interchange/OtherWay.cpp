#include "interchange/OtherWay.h"

#include <QFileInfo>
#include <QObject>
#include <QStringList>

#include "interchange/ReadDrawing.h"

namespace {

struct WayRow {
  const char* endings;
  WayIn way;
  const char* sentence;
};
constexpr WayRow kWays[] = {
    {"kqf ktf", WayIn::Open, "File > Open opens documents."},
    {"jpg jpeg png gif bmp tif tiff webp", WayIn::Picture,
     "Photos come in when they are dropped on the page, or by Bitmap > Insert Image."},
    {"heic heif avif", WayIn::Elsewhere,
     "Save the photo as JPEG in the program that shows it; then it can be inserted."},
    {"xlsx xls ods", WayIn::Table, "Copy the cells in a spreadsheet program and paste them on the page."},
    {"csv", WayIn::Table, "Select a table; then Table > Import fills it from the file."},
    {"txt", WayIn::Table, "Copy the text in an editor and paste it on the page."},
    {"docx doc odt rtf", WayIn::Elsewhere, "Copy the text in a word processor and paste it on the page."},
    {"pdf", WayIn::Elsewhere, "Save its page as a picture in another program; then it can be inserted."},
};

}  // namespace

QString OtherWayIn(const QString& path, WayIn tried) {
  const QString ending = QFileInfo(path).suffix().toLower();
  for (const WayRow& row : kWays)
    if (QString::fromLatin1(row.endings).split(u' ').contains(ending))
      return row.way == tried ? QString() : QObject::tr(row.sentence);
  return tried != WayIn::Import && FindDrawingFormat(path)
             ? QObject::tr("File > Import brings drawings onto the page.")
             : QString();
}

QString WithOtherWay(const QString& reason, const QString& path, WayIn tried) {
  return QStringLiteral("%1\n%2").arg(reason, OtherWayIn(path, tried)).trimmed();
}
