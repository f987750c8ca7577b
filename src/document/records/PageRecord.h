#pragma once

#include "document/FieldTable.h"
#include "document/NativeFile.h"

constexpr int kPageRecordSize = 6324;
// Longer names are cut there.
constexpr int kPageNameLength = 255;

// One record a page, in the pages' order; size and paper of the document stand in each.
void PackPageRecords(const DocumentContents& contents, QByteArray& bytes);

struct UnpackedPage {
  PageProperties properties;
  Point scrollPosition;
};
// Values out of range are brought into it.
UnpackedPage UnpackPageRecord(std::span<const char> record, PageSetup& setup);

// What the page record lacks or cuts.
std::span<const FieldRow<PageProperties>> PageFields();
