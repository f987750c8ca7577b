#include "document/Paper.h"

#include <algorithm>

namespace {

QPageSize PaperOf(const PageSetup& setup) {
  const QPageSize paper(QPageSize::id(setup.paperCode));
  if (setup.paperCode > 0 && paper.isValid() && paper.id() != QPageSize::Custom) return paper;
  QSizeF size(setup.width / kUnitsPerInch, setup.height / kUnitsPerInch);
  // Sheets are named upright.
  if (setup.IsLandscape()) size.transpose();
  return QPageSize(size, QPageSize::Inch, {}, QPageSize::ExactMatch);
}

}  // namespace

bool IsNearly(QSizeF page, QSizeF sheet) {
  constexpr double kRounding = 2;
  return std::abs(page.width() - sheet.width()) < kRounding &&
         std::abs(page.height() - sheet.height()) < kRounding;
}

QPageLayout SheetOf(const PageSetup& setup) {
  return QPageLayout(PaperOf(setup), setup.IsLandscape() ? QPageLayout::Landscape : QPageLayout::Portrait,
                     {});
}

QSizeF SizeInInches(const QPageLayout& sheet) {
  // Asked for inches, the layout rounds to hundredths of them.
  return sheet.fullRect(QPageLayout::Millimeter).size() / 25.4;
}

QSizeF DotsOf(const QPageLayout& sheet, double dotsPerInch) {
  constexpr double kPointsPerInch = 72;
  return QSizeF(sheet.fullRectPoints().size()) * (dotsPerInch / kPointsPerInch);
}

QPageSize PaperFor(const QPageSize& wanted, const QList<QPageSize>& papers, const QPageSize& usual,
                   const QPageSize& largest) {
  const auto isWanted = [&](const QPageSize& paper) { return paper.isEquivalentTo(wanted); };
  // Some have more than one of a size, such as one without borders.
  if (isWanted(usual)) return usual;
  if (papers.isEmpty() || std::ranges::any_of(papers, isWanted)) return wanted;
  const auto holdsIt = [size = wanted.sizePoints()](QSize paper) { return size.expandedTo(paper) == paper; };
  // A new page is a little wider than A4, and bleed is no reason for other paper.
  constexpr QSize kLittle(28, 28);
  return !holdsIt(usual.sizePoints() + kLittle) && holdsIt(largest.sizePoints()) ? wanted : usual;
}

QTransform OntoPaper(const QPageLayout& paper, const QPageLayout& sheet, double dotsPerInch) {
  const QSizeF there = DotsOf(paper, dotsPerInch), wanted = DotsOf(sheet, dotsPerInch);
  const auto [least, most] = std::minmax({there.width() / wanted.width(), there.height() / wanted.height()});
  // Paper without borders is a little larger than its name says, and printed beyond its edges.
  constexpr double kBeyondEdges = 1.06;
  const bool fills = least >= 1 && most < kBeyondEdges && paper.minimumMargins().isNull();
  // What hangs over by a hair lies where printers don't print.
  constexpr double kNearlyFits = 0.98;
  const double scale = fills ? most : least < kNearlyFits ? least : 1;
  const QSizeF rest = there - wanted * scale;
  return {scale, 0, 0, scale, rest.width() / 2, rest.height() / 2};
}

Rect PageRect(const PageSetup& setup) { return {0, 0, setup.width, setup.height}; }

QSizeF TrueSizeOf(const PageSetup& setup) {
  const QSizeF page(setup.width, setup.height);
  const QSizeF sheet = SizeInInches(SheetOf(setup)) * kUnitsPerInch;
  return IsNearly(page, sheet) ? sheet : page;
}

PageSetup SetupFor(const QPageLayout& sheet) {
  const QSizeF size = SizeInInches(sheet) * kUnitsPerInch;
  const QPageSize paper = sheet.pageSize();
  // No larger than the sheet, or the page would be scaled down.
  constexpr double kRoundingError = 0.05;
  return {.width = static_cast<int>(size.width() + kRoundingError),
          .height = static_cast<int>(size.height() + kRoundingError),
          .paperCode = paper.id() == QPageSize::Custom ? 0 : paper.windowsId(),
          .orientation = sheet.orientation() == QPageLayout::Landscape};
}
