#pragma once
#include "engine/scene/Component.h"

namespace MirelStorage {

// Tries the whole store on a device: the first run writes values, every later one looks for them. The log
// says how it went.
class TestAndroidStorage : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace MirelStorage
