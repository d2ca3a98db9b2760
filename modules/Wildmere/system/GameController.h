#pragma once
// What belongs to a whole visit.
#include "engine/core/Time.h"
#include "engine/scene/Component.h"
#include "modules/Wildmere/land/CollisionRefObject.h"

namespace Wildmere {

class GameController final : public engine::Component {
 public:
  void OnCreate() override { engine::Time::SetTargetFrameRate(60); }
  // The next visit begins anew.
  static void UnloadStaticObjects() {
    WildmereLib::UnloadWildmereLib();
    CollisionRefObject::UnloadCollisionRefs();
  }
};

}  // namespace Wildmere
