#pragma once

#include "document/PageState.h"

// 10,000 objects as a busy page has them: shapes, curves and words, some turned, some with gradients, some
// with soft shadows.
std::shared_ptr<const PageState> MixedPage();
