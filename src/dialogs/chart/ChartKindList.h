#pragma once

#include "controls/Form.h"

// For Fields::Own(): the kinds of chart by name, each with a picture.
FieldEditor MakeChartKindList(const FormField& field, const FieldChanged& changed);
