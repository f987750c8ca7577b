#include "platform/metafile/EmfRecordTable.h"
#include "platform/metafile/MetafilePlayers.h"

namespace {

enum TextOption : quint32 {
  kFillsBox = 2,
  kIsClipped = 4,
  kHasGlyphs = 0x10,
  kHasNoBox = 0x100,
  kHasSmallLetters = 0x200,
  kAdvancesGoDown = 0x2000
};

QString WideWords(const MetafileBytes& record, qint64 at, qint64 count) {
  QString words(record.Part(at, 2 * count).size() / 2, Qt::Uninitialized);
  for (qsizetype i = 0; i < words.size(); ++i) words[i] = QChar(record.Word(at + 2 * i));
  return words;
}

// Some drawings number the letters as their font does. Nearly all fonts begin with the signs of ASCII in
// their order, the blank as the third.
void NameGlyphs(QString& words) {
  constexpr char16_t kBlankGlyph = 3;
  for (QChar& letter : words)
    letter = letter.unicode() >= kBlankGlyph && letter.unicode() < kBlankGlyph + 95
                 ? QChar(letter.unicode() - kBlankGlyph + u' ')
                 : QChar(u'\uFFFD');
}

void PlayTextAt(MetafileContext& context, const MetafileBytes& record, qint64 at, bool isWide) {
  const qint64 count = record.Count(at + 8), letters = record.Count(at + 12);
  const quint32 options = record.Count(at + 16);
  MetafileContext::Text text;
  text.words = isWide ? WideWords(record, letters, count)
                      : MetafileWords(record.Part(letters, count), context.State().font.charset);
  if (options & kHasGlyphs) NameGlyphs(text.words);
  text.place = record.Place<qint32>(at);
  text.box = QRectF(record.Place<qint32>(at + 20), record.Place<qint32>(at + 28));
  text.fillsBox = options & kFillsBox;
  text.isClipped = options & kIsClipped;
  const qint64 advances = record.Count(at + 36), step = options & kAdvancesGoDown ? 8 : 4;
  if (advances > 0 && !record.Part(advances, text.words.size() * step).isEmpty())
    for (qsizetype i = 0; i < text.words.size(); ++i)
      text.advances.push_back(record.Long(advances + i * step));
  context.Draw(text);
}

}  // namespace

void PlayEmfFont(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kFont = 12, kFace = kFont + 28, kLongestFace = 32;
  auto font = ReadMetafileFont<qint32>(record, kFont);
  const QString face = WideWords(record, kFace, kLongestFace);
  if (const qsizetype end = face.indexOf(QChar(0)); end != 0 && !face.isEmpty()) font.face = face.left(end);
  context.Keep(record.Count(8), font);
}

void PlayEmfText(MetafileContext& context, const MetafileBytes& record) {
  constexpr quint32 kWide = 84;
  PlayTextAt(context, record, 36, record.Count(0) == kWide);
}

void PlayEmfTexts(MetafileContext& context, const MetafileBytes& record) {
  constexpr quint32 kWide = 97;
  constexpr qint64 kTexts = 40, kTextSize = 40;
  const qint64 count = std::min<qint64>(record.Count(36), record.Size() / kTextSize);
  for (qint64 i = 0; i < count; ++i)
    PlayTextAt(context, record, kTexts + i * kTextSize, record.Count(0) == kWide);
}

void PlayEmfSmallText(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kCount = 16, kOptions = 20, kBox = 36;
  const quint32 options = record.Count(kOptions);
  const qint64 letters = options & kHasNoBox ? kBox : kBox + 16;
  MetafileContext::Text text;
  text.words = options & kHasSmallLetters ? QString::fromLatin1(record.Part(letters, record.Count(kCount)))
                                          : WideWords(record, letters, record.Count(kCount));
  if (options & kHasGlyphs) NameGlyphs(text.words);
  text.place = record.Place<qint32>(8);
  if (!(options & kHasNoBox)) {
    text.box = QRectF(record.Place<qint32>(kBox), record.Place<qint32>(kBox + 8));
    text.fillsBox = options & kFillsBox;
    text.isClipped = options & kIsClipped;
  }
  context.Draw(text);
}
