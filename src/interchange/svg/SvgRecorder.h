#pragma once

#include <memory>

#include "interchange/RecordingPaint.h"
#include "interchange/svg/SvgElement.h"

class SvgPaintEngine;

// Records what is painted on it as elements, in page units. An area and the line around it become one
// element, as they were drawn. What the format can't say becomes a picture at its place; letters become
// areas.
class SvgRecorder final : public RecordingDevice {
public:
  SvgRecorder();
  ~SvgRecorder() override;

  // What was painted since the last call.
  std::vector<SvgElement> Take();
  // Gradients and clips that all of the elements refer to.
  const std::vector<SvgElement>& Definitions() const;

  QPaintEngine* paintEngine() const override;

private:
  std::unique_ptr<SvgPaintEngine> m_engine;
};
