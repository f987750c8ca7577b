#pragma once

#include "platform/metafile/MetafileBytes.h"
#include "platform/metafile/MetafileContext.h"

// Does what a record of an enhanced metafile says.
void PlayEmfRecord(quint32 type, const MetafileBytes& record, MetafileContext& context);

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
