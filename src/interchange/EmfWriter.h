#pragma once

#include <memory>

#include "platform/RecordingPaint.h"

class EmfPaintEngine;

// Records what is painted on it as an enhanced metafile, in page units:
//
//   EmfWriter writer;
//   {
//     QPainter painter(&writer);
//     Canvas canvas(painter);
//     object.Draw(canvas, page);
//   }
//   file.write(writer.File(area));
//
// Opaque areas and lines stay such. The format knows neither gradients nor translucent colours: the former
// become bands, the latter pictures. Letters become areas: they look the same where their font is missing.
class EmfWriter final : public RecordingDevice {
public:
  EmfWriter();
  ~EmfWriter() override;

  // A picture of that part of the page. What reaches out of it is the painter's to cut off.
  QByteArray File(const Rect& frame) const;

  QPaintEngine* paintEngine() const override;

private:
  std::unique_ptr<EmfPaintEngine> m_engine;
};
