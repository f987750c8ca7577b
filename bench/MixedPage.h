#pragma once

#include "document/PageState.h"

// So many objects as a busy page has them: shapes, curves and words, some turned, some with gradients, some
// with soft shadows.
std::shared_ptr<const PageState> MixedPage(int count);
