#include "controls/SymbolList.h"

#include <QPainter>

namespace {

constexpr QSize kRoomAround{8, 8};

QImage PaintSymbol(const VectorPath& outline, QSize pixels) {
  constexpr double kMargin = 0.06;  // of the height
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::white);
  const RectF bounds = outline.Bounds();
  const double margin = kMargin * pixels.height();
  const double scale = std::min((pixels.width() - 2 * margin) / std::max(bounds.width, 1.f),
                                (pixels.height() - 2 * margin) / std::max(bounds.height, 1.f));
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(QRectF(picture.rect()).center());
  painter.scale(scale, scale);
  painter.translate(-bounds.Centre().x, -bounds.Centre().y);
  painter.fillPath(outline.ToPainterPath(), QColor(48, 54, 64));
  return picture;
}

}  // namespace

SymbolList::SymbolList(QSize pictureSize, QWidget* parent)
    : ThumbnailList(pictureSize, parent, pictureSize + kRoomAround) {}

void SymbolList::ShowCategory(const QString& category) {
  m_symbols.clear();
  std::vector<Thumbnail> thumbnails;
  for (const QString& name : category.isEmpty() ? SymbolCategories() : QStringList(category)) {
    std::vector<LibrarySymbol> symbols = SymbolsOf(name);
    if (category.isEmpty() && !symbols.empty()) {
      thumbnails.push_back(Thumbnail::Heading(name));
      m_symbols.emplace_back();
    }
    for (LibrarySymbol& symbol : symbols) {
      thumbnails.push_back(
          {{}, {}, [outline = symbol.outline](QSize pixels) { return PaintSymbol(outline, pixels); }});
      m_symbols.push_back(std::move(symbol));
    }
  }
  SetThumbnails(std::move(thumbnails));
}

const LibrarySymbol* SymbolList::Find(int index) const {
  if (index < 0 || index >= static_cast<int>(m_symbols.size())) return nullptr;
  const LibrarySymbol& symbol = m_symbols[static_cast<size_t>(index)];
  return symbol.outline.IsEmpty() ? nullptr : &symbol;
}

void SymbolList::ChooseSymbol(const QString& file, int id) {
  const auto found = std::ranges::find_if(m_symbols, [&](const LibrarySymbol& symbol) {
    return symbol.id == id && symbol.file.compare(file, Qt::CaseInsensitive) == 0 && !file.isEmpty();
  });
  if (found != m_symbols.end()) SetCurrent(static_cast<int>(found - m_symbols.begin()));
}
