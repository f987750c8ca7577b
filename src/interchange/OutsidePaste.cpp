#include "interchange/OutsidePaste.h"

#include <map>
#include <span>

#include <QImage>
#include <QObject>

#include "document/editing/CellCopies.h"
#include "document/editing/Copying.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/PictureLanding.h"
#include "document/editing/TextEditing.h"
#include "interchange/CopiedWords.h"
#include "interchange/CopyMark.h"
#include "interchange/LostBlanks.h"
#include "interchange/SpreadsheetFile.h"
#include "objects/text/TextLayouts.h"
#include "platform/TextDecoding.h"

namespace {

const QString kSvg = QStringLiteral("image/svg+xml"), kPng = QStringLiteral("image/png");
// Some programs name no other text than the second.
const QString kPlainTexts[] = {QStringLiteral("text/plain"), QStringLiteral("text/plain;charset=utf-8")};
const QString kMetafiles[] = {QStringLiteral("image/x-emf"), QStringLiteral("image/emf")};

// One of these is filled.
struct Content {
  OutsideText text;
  ReadDrawing drawing;
  PictureFile picture;
  Point size = {};  // of the picture

  bool IsEmpty() const { return text.IsEmpty() && drawing.objects.empty() && size == Point{}; }
};

// --- Text ---

bool Says(const std::vector<MarkupRun>& words) {
  return std::ranges::any_of(words, [](const MarkupRun& run) { return !run.text.isEmpty(); });
}

void ReadOwnWords(const QMimeData& data, QSizeF, Content& content) {
  const std::shared_ptr<const CTextObject> text = OwnWordsIn(data);
  const QString markup = text ? text->Markup() : QString();
  if (std::vector<MarkupRun> words = ReadMarkup(markup, FindBody(markup)); Says(words))
    content.text.parts.push_back({std::move(words)});
}

// What most letters have in common belongs to the other page, not to the words.
void ForgetCommon(QString MarkupLook::*part, std::vector<HtmlPart>& parts) {
  std::map<QString, qsizetype> letters;
  for (const HtmlPart& passage : parts)
    for (const MarkupRun& run : passage.words) letters[run.look.*part] += run.text.size();
  const auto hasFewer = [](const auto& a, const auto& b) { return a.second < b.second; };
  const auto common = std::ranges::max_element(letters, hasFewer);
  for (HtmlPart& passage : parts)
    for (MarkupRun& run : passage.words)
      if (run.look.*part == common->first) (run.look.*part).clear();
}

// Addresses of pictures, which the toolkit gives as texts, are none of anybody's.
QString PlainTextOf(const QMimeData& data) {
  QString text = data.hasFormat(kPlainTexts[0]) ? data.text() : QString();
  if (text.isEmpty()) text = QString::fromUtf8(data.data(kPlainTexts[1]));
  // Some programs end it as their strings in memory.
  return text.remove(QChar::Null);
}

void ReadFormattedText(const QMimeData& data, QSizeF, Content& content) {
  content.text = {ReadHtmlParts(data.html()), true};
  if (content.text.IsEmpty()) return;
  BringBackBlanks(content.text.parts, PlainTextOf(data));
  ForgetCommon(&MarkupLook::face, content.text.parts);
  ForgetCommon(&MarkupLook::color, content.text.parts);
}

// Spreadsheets give every line as many fields. Text that is merely indented has nothing before its tabs.
bool AreCells(const SpreadsheetFile::Lines& lines) {
  if (lines.empty() || lines[0].size() < 2) return false;
  const auto isAlike = [&](const QStringList& line) { return line.size() == lines[0].size(); };
  const auto begins = [](const QStringList& line) { return !line[0].isEmpty(); };
  return std::ranges::all_of(lines, isAlike) && std::ranges::any_of(lines, begins);
}

void ReadPlainText(const QMimeData& data, QSizeF, Content& content) {
  // What a table may hold, and far more than a page has room for.
  constexpr qsizetype kMostRead = 4'000'000;
  const QString text = PlainTextOf(data).left(kMostRead);
  if (text.isEmpty()) return;
  const SpreadsheetFile::Lines lines = SpreadsheetFile::ReadTabbedText(text);
  content.text.parts.push_back({{MarkupRun{text}}, AreCells(lines) ? TableOfTexts(lines) : nullptr});
}

// --- Pictures ---

void ReadSvg(const QMimeData& data, QSizeF page, Content& content) {
  const QByteArray file = data.data(kSvg);
  if (!file.isEmpty()) content.drawing = FindDrawingFormat(QStringLiteral("pasted.svg"))->read(file, page);
}

void Take(const PictureFile& picture, const QMimeData& data, Content& content) {
  content.picture = picture;
  content.size = CopyMark::SizeOf(data).value_or(picture.Size());
}

// As files, which tell what they are: the toolkit's own picture may come from a drawing, with the files that
// it names. Only this program's own comes without bytes.
QImage PixelsIn(const QMimeData& data) {
  bool isOwn = data.hasImage();
  for (const QString& type : QStringList(kPng) + data.formats().filter(QStringLiteral("image"))) {
    const QByteArray file = data.data(type);
    const QImage pixels = HoldsPixels(file) ? QImage::fromData(file) : QImage();
    if (!pixels.isNull()) return pixels;
    isOwn = isOwn && file.isEmpty();
  }
  return isOwn ? data.imageData().value<QImage>() : QImage();
}

void ReadPixels(const QMimeData& data, QSizeF, Content& content) {
  if (const QImage pixels = PixelsIn(data); !pixels.isNull())
    Take(MakePictureFile(pixels, QStringLiteral("Pasted picture.png")), data, content);
}

void ReadMetafile(const QMimeData& data, QSizeF, Content& content) {
  for (const QString& type : kMetafiles)
    if (const QByteArray file = data.data(type); !file.isEmpty() && content.IsEmpty())
      Take(PictureFile(QStringLiteral("Pasted drawing.emf"), file), data, content);
}

// --- The order ---

enum class Form { Text, Picture };
struct Reader {
  Form form;
  void (*read)(const QMimeData& data, QSizeF page, Content& content);
};
// Programs also name formats that they don't fill: what answers nothing leaves it to the next. Editing needs
// pixels before a metafile.
constexpr Reader kInOrder[] = {
    {Form::Text, ReadOwnWords},  {Form::Text, ReadFormattedText}, {Form::Picture, ReadSvg},
    {Form::Picture, ReadPixels}, {Form::Picture, ReadMetafile},   {Form::Text, ReadPlainText},
};

// Where only one form is meant, the other is passed over.
Content BestOf(const QMimeData& data, QSizeF page, std::optional<Form> only) {
  for (const Reader& reader : kInOrder) {
    if (only && reader.form != *only) continue;
    Content content;
    reader.read(data, page, content);
    if (!content.IsEmpty()) return content;
  }
  return {};
}

// Copies of another window of this program bring the texts of tables, but their picture shows more.
bool IsOwnCopy(const QMimeData& data) { return CopyMark::SizeOf(data).has_value(); }

QString LossOf(std::span<const HtmlPart> parts) {
  qsizetype letters = 0;
  for (const HtmlPart& part : parts)
    for (const MarkupRun& run : part.words) letters += run.text.size();
  return letters > kMostLetters ? QObject::tr("Only the beginning came, as no page has room for more.")
                                : QString();
}

// One below the other, as far as there is room.
std::vector<MarkupRun> Joined(std::span<const HtmlPart> parts, ListMarks marks = ListMarks::Kept) {
  std::vector<MarkupRun> words;
  qsizetype left = kMostLetters;
  bool isBehindMark = false;
  for (const HtmlPart& part : parts) {
    if (!words.empty()) words.back().text += QLatin1String("\r\n");
    for (MarkupRun run : part.words) {
      if (left <= 0) return words;
      run.text.truncate(left);
      left -= run.text.size();
      const bool isLeftOut = std::exchange(run.look.isMark, false) && marks == ListMarks::LeftOut;
      // The blank between them may belong to either.
      while (isBehindMark && (run.text.startsWith(u' ') || run.text.startsWith(u'\t'))) run.text.remove(0, 1);
      isBehindMark = isLeftOut;
      if (!isLeftOut) AppendRun(words, run.text, run.look);
    }
  }
  return words;
}

// --- On the page ---

using Objects = std::vector<std::unique_ptr<CDiagramObject>>;

// How long the lines of a text may become.
enum class Lines { OfColumn, OfPage };

std::unique_ptr<CDiagramObject> FrameFor(const Page& page, const std::vector<MarkupRun>& words,
                                         const NewPlace& place, int height, Lines lines) {
  constexpr int kWidth = 300;
  auto text = std::make_unique<CTextObject>();
  if (std::ranges::any_of(words, [](const MarkupRun& run) { return run.look != MarkupLook(); }))
    text->SetMarkup(WriteMarkup(words));
  else
    text->m_text = WordsOf(words);
  SettleSize(*text);
  const Point at = place.corner;
  text->m_rect = {at.x, at.y, at.x + place.WidthOn(page, kWidth), at.y + height};
  text->CorrectValues();
  if (lines == Lines::OfPage) {
    const int most = LargestOn(page.m_size).x;
    text->m_rect.right = at.x + std::clamp(WidthOfWholeLines(*text, most), text->m_rect.Width(), most);
  }
  // Its place is sought for all of its lines.
  text->GrowToText();
  return text;
}

// A single column is a list of words as others are.
bool IsTableOnPage(const HtmlPart& part) { return part.table && part.table->ColumnCount() > 1; }

// One below the other. `loss` is told as OutsideText does.
Objects ObjectsFor(const Page& page, std::span<const HtmlPart> parts, NewPlace place, Lines lines,
                   QString& loss) {
  constexpr int kGap = 10, kHeight = 100, kLineHeight = 20;
  Objects objects;
  for (auto part = parts.begin(); part != parts.end();) {
    if (IsTableOnPage(*part)) {
      objects.push_back(TableForCells(page, *part++->table, place));
    } else {
      const auto end = std::find_if(part, parts.end(), IsTableOnPage);
      if (loss.isEmpty()) loss = LossOf({part, end});
      const bool isAlone = part == parts.begin() && end == parts.end();
      objects.push_back(FrameFor(page, Joined({part, end}), place, isAlone ? kHeight : kLineHeight, lines));
      part = end;
    }
    place.corner.y = objects.back()->GetBoundRect().bottom + kGap;
  }
  return objects;
}

Point SizeOf(const Objects& objects) {
  Rect bounds;
  for (const auto& object : objects) bounds = bounds.United(object->GetBoundRect());
  return {bounds.Width(), bounds.Height()};
}

// As a column; where the page has no room for that, with lines as long as it is wide.
void PlaceParts(Page& page, std::span<const HtmlPart> parts, const NewPlace& place, QString& loss) {
  const int tallest = LargestOn(page.m_size).y;
  const auto hasRoom = [&](Point size) {
    return size.y <= tallest && FindFreePlace(page, size, place.corner);
  };
  Objects objects = ObjectsFor(page, parts, place, Lines::OfColumn, loss);
  if (const Point column = SizeOf(objects); !place.isExact && !hasRoom(column)) {
    Objects wide = ObjectsFor(page, parts, place, Lines::OfPage, loss);
    if (column.y > tallest || hasRoom(SizeOf(wide))) objects = std::move(wide);
  }
  PlaceNew(page, std::move(objects), place);
}

// Beside the text that they come from, as its next column. What is too tall for the page goes on below it.
void PlaceOwnWords(Page& page, const ObjectPtr& words, NewPlace place) {
  std::unique_ptr<CDiagramObject> text = std::move(CopiesOf({&words, 1}).front());
  static_cast<CTextObject&>(*text).GrowToText();
  const Rect frame = text->GetBoundRect();
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto from = std::ranges::find_if(objects, [&](const ObjectPtr& object) {
    return object->m_objectKind == ObjectKind::Text && object->m_rect.left == words->m_rect.left &&
           object->m_rect.top == words->m_rect.top;
  });
  if (from != objects.end() && !place.isExact) {
    const Rect column = (*from)->GetBoundRect();
    Point size = SizeOf(frame);
    if (size.y > LargestOn(page.m_size).y || !FindFreePlace(page, size))
      size.y = std::min(size.y, std::max(page.m_size.y - kPageMargin - column.top, 1));
    const Rect beside = FindPlaceBeside(page, size, column);
    if (SizeOf(beside) == size) place = {beside.left, beside.top};
  }
  if (place.isExact) text->MoveBy(place.corner.x - frame.left, place.corner.y - frame.top);
  PlaceNew(page, std::move(text), place);
}

void PlaceDrawing(Page& page, Objects objects, const NewPlace& place) {
  Landing landing(page, place);
  landing.Add(std::move(objects));
  landing.Finish();
}

void PlacePicture(Page& page, const Content& content, const NewPlace& place) {
  auto image = std::make_unique<CImageObject>();
  image->Take(content.picture);
  const Point at = place.corner;
  image->m_rect = {at.x, at.y, at.x + content.size.x, at.y + content.size.y};
  PlaceNew(page, std::move(image), place);
}

}  // namespace

bool CanPastePicture(const QMimeData& data) {
  const auto isOffered = [&](const QString& type) { return data.hasFormat(type); };
  return data.hasImage() || isOffered(kPng) || isOffered(kSvg) || std::ranges::any_of(kMetafiles, isOffered);
}

bool CanPasteText(const QMimeData& data) {
  return data.hasHtml() ||
         std::ranges::any_of(kPlainTexts, [&](const QString& type) { return data.hasFormat(type); });
}

std::vector<MarkupRun> OutsideText::Words(ListMarks marks) const { return Joined(parts, marks); }

QString OutsideText::Loss() const { return LossOf(parts); }

std::unique_ptr<CTableObject> OutsideText::Cells() const {
  std::vector<std::unique_ptr<CTableObject>> lines;
  std::vector<const CTableObject*> blocks;
  int rows = 0, columns = 0;
  for (const HtmlPart& part : parts) {
    if (!part.table) lines.push_back(TableOfTexts(SpreadsheetFile::ReadTabbedText(WordsOf(part.words))));
    blocks.push_back(part.table ? part.table.get() : lines.back().get());
    if (!blocks.back()) return {};
    rows += blocks.back()->RowCount();
    columns = std::max(columns, blocks.back()->ColumnCount());
  }
  if (rows == 0 || rows > CTableObject::kMostRows) return {};
  std::unique_ptr<CTableObject> all = EmptyCells(rows, columns);
  int row = 0;
  for (const CTableObject* block : blocks) {
    CopyCells(*block, *all, row);
    row += block->RowCount();
  }
  return all;
}

OutsideText TextFromOutside(const QMimeData& data) {
  // How large a drawing would become is all the same here.
  constexpr QSizeF kPage(1000, 1000);
  return BestOf(data, kPage, IsOwnCopy(data) ? std::optional(Form::Text) : std::nullopt).text;
}

ImportedDrawing PasteFromOutside(Page& page, const QMimeData& data, const NewPlace& place, PasteKind kind) {
  const bool isPicture = kind == PasteKind::Picture || IsOwnCopy(data);
  if (const auto own = isPicture ? nullptr : OwnWordsIn(data)) {
    PlaceOwnWords(page, own, place);
    return {};
  }
  Content content = BestOf(data, QSizeF(page.m_size.x, page.m_size.y),
                           isPicture ? std::optional(Form::Picture) : std::nullopt);
  if (!content.text.IsEmpty()) {
    QString loss;
    PlaceParts(page, content.text.parts, place, loss);
    return {.summary = loss};
  }
  if (!content.drawing.objects.empty()) {
    const QString summary = ImportSummary(content.drawing.objects.size(), content.drawing.notes);
    PlaceDrawing(page, std::move(content.drawing.objects), place);
    return {.summary = summary};
  } else if (content.size != Point{}) {
    PlacePicture(page, content, place);
  } else if (CanPastePicture(data)) {
    return {.error = QObject::tr("The drawing can't be read.")};
  } else if (data.hasHtml()) {
    return {.error = QObject::tr("it shows nothing that a page can hold.")};
  }
  return {};
}
