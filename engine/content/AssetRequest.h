#pragma once
// An asset that comes later:
//   auto request = Resources::LoadAsync<SceneObject>("Hushwick/Ghost");
//   co_await request;
//   Instantiate(request->As<SceneObject>());
#include "engine/core/Routine.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class AssetRequest : public Waitable {
 public:
  bool KeepWaiting() override { return !done; }
  template <class T>
  Ref<T> As() const {
    return asset.As<T>();
  }

  bool done = false;
  float progress = 0;
  Ref<Object> asset;  // none when the load failed
};

}  // namespace engine
