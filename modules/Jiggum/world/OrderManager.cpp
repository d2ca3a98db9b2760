/*
 * Saves and loads waiting spawn orders. One Exchange serves both directions, so the sequence of
 * its f calls is the file format and can't be changed without breaking saved worlds.
 */
#include "modules/Jiggum/world/OrderManager.h"

#include "engine/content/ContentError.h"

using Toolkit::ExchangeAs;

namespace Jiggum {

// As it stands in saved worlds.
static constexpr int32_t kSpawnJelly = -40236415, kSpawnObject = -1889562552, kPickup = -985403324,
                         kPreparing = 1;

template <class File>
void SpawnOrder::Exchange(File& f) {
  // These values matter for saving; loading replaces them, and state is then not looked at again.
  int32_t kind = objectType == JObjectType::None ? kSpawnJelly : kSpawnObject, state = kPreparing;
  f(kind), f(state);
  if (kind != kSpawnJelly && kind != kSpawnObject && kind != kPickup)
    throw engine::ContentError("an order of an unknown kind");
  isForgotten = kind == kPickup;
  // A pickup ends after its kind and state, and OrderManager drops it after loading.
  if (isForgotten) return;
  f(delay), f(timeLeft);
  if (kind == kSpawnObject)
    f(objectType);
  else
    f(jelly);
  ExchangeAs<float>(f, position.x), ExchangeAs<float>(f, position.y);
  f(realm);
  if (kind == kSpawnJelly) f(animation), f(sfxOnSpawnId);
}

template <class File>
void OrderManager::Exchange(File& f) {
  std::vector<SpawnOrder> all = orders_;
  // Held orders are saved behind the waiting ones, and nothing in the file tells them apart.
  all.insert(all.end(), held.begin(), held.end());
  f(all);
  if constexpr (std::is_same_v<File, Toolkit::SavingFile>) return;
  std::erase_if(all, [](const SpawnOrder& order) { return order.isForgotten; });
  orders_ = std::move(all);
}
template void OrderManager::Exchange(Toolkit::SavingFile& f);
template void OrderManager::Exchange(Toolkit::LoadingFile& f);

}  // namespace Jiggum
