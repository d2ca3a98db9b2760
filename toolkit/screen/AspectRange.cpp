/*
 * Turns a screen's aspect into a share between two reference screens.
 */
#include "toolkit/screen/AspectRange.h"

using namespace engine;

namespace Toolkit {

void AspectRange::Fields(FieldVisitor& f) {
  f("referenceMinAspect", referenceMinAspect), f("referenceMaxAspect", referenceMaxAspect), f("mode", mode);
}

float AspectRange::Share(float aspect) const {
  auto of = [&](Vector2 size) { return mode == Mode::LANDSCAPE ? size.x / size.y : size.y / size.x; };
  // In landscape the defaults span 1.5 to about 2.16, so 1.8 gives 0.45.
  return InverseLerp(of(referenceMinAspect), of(referenceMaxAspect), aspect);
}

}  // namespace Toolkit
