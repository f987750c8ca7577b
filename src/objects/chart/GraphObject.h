#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/chart/ChartSettings.h"

class DataTexts;

// How a chart reads its table. It is decided when the chart is made or its table gets other contents.
struct TableReading {
  // Whether cells hold the names that other tables have as headings. Where a style made headings of numbers,
  // it is the other way round: then the headings are data.
  bool namesInFirstRow = false;
  bool namesInFirstColumn = false;
  bool rowsAreSeries = false;
  // The first row that is left out holds the chart's title.
  bool titleAbove = false;
  // "1:32" is a length of time or none of the numbers; older charts show what stands before the colon.
  bool readsTimes = false;
  // "1.2M" is more than "340K"; older charts show 1.2 and 340.
  bool readsScales = false;
  // Rows and columns without data, in order; headings count, too.
  std::vector<int> leftOutRows;
  std::vector<int> leftOutColumns;

  bool operator==(const TableReading&) const = default;
};

// A business chart: up to twelve series of values, their categories, and how all of it looks.
class CGraphObject final : public CDiagramObject, public ChartSettings, public TableReading {
public:
  CGraphObject();

  // The table that shows the chart's data: what is typed there changes the chart. Empty for none.
  ObjectId dataTable;
  // By which files find it again.
  Rect dataTableFrame;
  // What the data was taken from last; null before the first time.
  std::shared_ptr<const DataTexts> dataTexts;

  ChartSettings& Settings() { return *this; }
  const ChartSettings& Settings() const { return *this; }
  // Of the data table.
  TableReading& Reading() { return *this; }
  const TableReading& Reading() const { return *this; }

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void TakeOwnStyle(const CDiagramObject& other) override;

  void Render(Canvas& canvas, const ObjectLookup&) const override { Paint(canvas); }
  void DrawEffect(Canvas& canvas, const ObjectLookup&) const override { Paint(canvas); }
  void AddShapePath(VectorPath& path, const RectF& box) const override { path.AddRectangle(box); }
  bool ShowsAt(PointF point, float reach = 0) const override;
  std::optional<ChartLabel> LabelAt(PointF point) const;

  std::vector<ObjectLetters> Letters() override;
  std::vector<ObjectText> Texts() const override;

  std::vector<ObjectId*> Joins() override { return {&dataTable}; }
  void FollowJoined(const ObjectLookup& page) override;
  void JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) override;

protected:
  std::span<const TransformStep> TransformOrder() const override { return {}; }
  void SetWords(const TextId& text, const QString& words) override;
  void ResetForNewCopy() override { JoinTable(nullptr); }
  RectF PaintedArea() const override;

private:
  // As it is painted in its size.
  ChartSettings ShownSettings() const;
  void Paint(Canvas& canvas) const;
  void JoinTable(const CDiagramObject* table);
  CGraphObject(const CGraphObject&) = default;
  // Null for a text that the chart doesn't have.
  const QString* WordsOf(const TextId& text) const;
};
