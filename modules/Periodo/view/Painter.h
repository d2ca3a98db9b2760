#pragma once
// What the laboratory is painted with.
#include "toolkit/pictures/FlatPainter.h"

namespace Periodo {

using engine::Color;
using engine::Rect;
using engine::Vector2;
using Painter = Pictures::FlatPainter;
using Pictures::Shade;

}  // namespace Periodo
