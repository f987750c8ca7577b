#include "controls/SymbolList.h"

#include <QPainter>

namespace {

constexpr QSize kRoomAround{8, 8};

// Leaves a little room all round.
QImage PaintThumbnail(const VectorPath& outline, QSize pixels) {
  constexpr double kPart = 0.88;
  const RectF bounds = outline.Bounds();
  return PaintSymbol(outline,
                     kPart * std::min(pixels.width() / std::max(bounds.width, 1.f),
                                      pixels.height() / std::max(bounds.height, 1.f)),
                     QColor(48, 54, 64));
}

}  // namespace

QImage PaintSymbol(const VectorPath& outline, double scale, const QColor& color) {
  const RectF bounds = outline.Bounds();
  QImage picture(std::max(1, static_cast<int>(std::ceil(bounds.width * scale))),
                 std::max(1, static_cast<int>(std::ceil(bounds.height * scale))),
                 QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(scale, scale);
  painter.translate(-bounds.x, -bounds.y);
  painter.fillPath(outline.ToPainterPath(), color);
  return picture;
}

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
          {{}, {}, [outline = symbol.outline](QSize pixels) { return PaintThumbnail(outline, pixels); }});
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
