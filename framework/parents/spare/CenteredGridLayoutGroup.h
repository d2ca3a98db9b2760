#pragma once
#include "engine/ui/GridLayoutGroup.h"

namespace MirelCrossAppNavigation {

// A grid whose last line, when it isn't full, is aligned by itself.
class CenteredGridLayoutGroup : public engine::GridLayoutGroup {
 public:
  void PlaceVertical() override;
};

}  // namespace MirelCrossAppNavigation
