#pragma once

#include "platform/metafile/MetafileBytes.h"
#include "platform/metafile/MetafileContext.h"

// What the records of enhanced metafiles do. The others, such as those for palettes, change nothing here.
struct EmfRecordRow {
  quint32 type = 0;
  void (*play)(MetafileContext&, const MetafileBytes&) = nullptr;
  // Lines before and after it are one figure.
  bool goesOnWithLine = false;
};

const EmfRecordRow* FindEmfRecord(quint32 type);

// The rows that need more than a line or two.
void PlayEmfBitmap(MetafileContext&, const MetafileBytes&);
void PlayEmfParallelogram(MetafileContext&, const MetafileBytes&);
void PlayEmfDeviceBitmap(MetafileContext&, const MetafileBytes&);
void PlayEmfStretchedBitmap(MetafileContext&, const MetafileBytes&);
void PlayEmfBitmapBrush(MetafileContext&, const MetafileBytes&);
void PlayEmfGradient(MetafileContext&, const MetafileBytes&);
void PlayEmfFont(MetafileContext&, const MetafileBytes&);
void PlayEmfText(MetafileContext&, const MetafileBytes&);
void PlayEmfTexts(MetafileContext&, const MetafileBytes&);
void PlayEmfSmallText(MetafileContext&, const MetafileBytes&);
