#include "modules/Jiggum/world/OrderManager.h"

#include "engine/content/ContentError.h"

namespace Jiggum {

// As it stands in saved worlds.
static constexpr int32_t kSpawnJelly = -40236415, kSpawnObject = -1889562552, kPickup = -985403324,
                         kPreparing = 1;

void OrderManager::Write(engine::ByteWriter& w) const {
  std::vector<SpawnOrder> all = orders_;
  all.insert(all.end(), held.begin(), held.end());
  w.Raw(static_cast<int32_t>(all.size()));
  for (const SpawnOrder& order : all) {
    const bool isObject = order.objectType != JObjectType::None;
    w.Raw(isObject ? kSpawnObject : kSpawnJelly);
    w.Raw(kPreparing);
    w.Raw(order.delay);
    w.Raw(order.timeLeft);
    if (isObject)
      w.Raw(static_cast<int32_t>(order.objectType));
    else
      w.Raw(order.jelly.DataAsInt64());
    w.Raw(static_cast<float>(order.position.x));
    w.Raw(static_cast<float>(order.position.y));
    w.Raw(int32_t{order.realm});
    if (!isObject) {
      w.Raw(static_cast<int32_t>(order.animation));
      w.Raw(order.sfxOnSpawnId);
    }
  }
}

void OrderManager::Read(Toolkit::SavedData& saved) {
  orders_.clear();
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count) {
    const int32_t kind = saved.Raw<int32_t>();
    if (kind != kSpawnJelly && kind != kSpawnObject && kind != kPickup)
      throw engine::ContentError("an order of an unknown kind");
    saved.Raw<int32_t>();
    if (kind == kPickup) continue;  // it was done at once
    SpawnOrder order;
    order.delay = saved.Raw<float>();
    order.timeLeft = saved.Raw<float>();
    if (kind == kSpawnObject)
      order.objectType = static_cast<JObjectType>(saved.Raw<int32_t>());
    else
      order.jelly = Jelly::FromFile(saved.Raw<int64_t>());
    order.position.x = static_cast<int>(saved.Raw<float>());
    order.position.y = static_cast<int>(saved.Raw<float>());
    order.realm = saved.Raw<int32_t>();
    if (kind == kSpawnJelly) {
      order.animation = static_cast<JellyAnimationFlag>(saved.Raw<int32_t>());
      order.sfxOnSpawnId = saved.Raw<int32_t>();
    }
    orders_.push_back(order);
  }
}

}  // namespace Jiggum
