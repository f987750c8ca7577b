#pragma once

#include <memory>

#include "interchange/svg/SvgElement.h"
#include "platform/PictureFile.h"
#include "platform/RecordingPaint.h"

class SvgPaintEngine;

// Records what is painted on it as elements, in page units. An area and the line around it become one
// element, as they were drawn. What the format can't say becomes a picture at its place.
class SvgRecorder final : public RecordingDevice {
public:
  SvgRecorder();
  ~SvgRecorder() override;

  // What becomes of words: text elements for each piece, one for all of them, or letters as areas.
  enum class Words { Pieces, OneText, Letters };
  // Begins with an object of that identifier, which the names of its parts start with. A picture that it
  // shows just as the file has it comes with the file's own bytes.
  void BeginObject(const QString& id, Words words, const PictureFile& shown = {});
  // What was painted since.
  std::vector<SvgElement> Take();
  // Gradients and clips that all of the elements refer to.
  const std::vector<SvgElement>& Definitions() const;

  QPaintEngine* paintEngine() const override;
  bool TakeWords(const PaintedWords& words) override;
  void BeginPart(const QString& name) override;
  void EndPart() override;

private:
  std::unique_ptr<SvgPaintEngine> m_engine;
};
