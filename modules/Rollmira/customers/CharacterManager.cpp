#include "modules/Rollmira/customers/CharacterManager.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Rollmira {

void CharacterManager::Setup() {
  for (const Ref<Character>& character : characters) character->Owner().SetActive(false);
  StartRoutine(Visits());
}

Routine CharacterManager::Visits() {
  for (size_t next = static_cast<size_t>(Random::Range(0, static_cast<int>(characters.size())));;
       next = (next + 1) % characters.size()) {
    active_ = characters[next];
    active_->Owner().SetActive(true);
    co_await active_->Visit(serving);
    active_->Owner().SetActive(false);
  }
}

}  // namespace Rollmira
