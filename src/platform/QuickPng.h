#pragma once

// Saved with this quality, a PNG loses nothing and is packed in a third of the usual time, for a few bytes
// more: somebody is waiting.
constexpr int kQuickPngQuality = 69;
