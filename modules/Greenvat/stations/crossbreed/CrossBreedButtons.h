#pragma once
// Two buttons on the machine: one brings the next partner, the other does what the lever does.
#include "modules/Greenvat/gui/BasicButton.h"

namespace Greenvat {

class ChangeCrossBreedButton : public BasicButton {
 protected:
  void OnTap() override;
};

class PerformCrossBreedButton : public BasicButton {
 protected:
  void OnTap() override;
};

}  // namespace Greenvat
