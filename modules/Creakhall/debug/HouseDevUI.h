#pragma once
// The house's page in the developers' overlay. Each room has switches of its own there.
#include "engine/scene/Component.h"
#include "framework/debug/overlay/DevUIPage.h"

namespace Creakhall {

class HouseDevUI : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnDrawDevUI(MirelDebug::DevUIPage& page);
};

}  // namespace Creakhall
