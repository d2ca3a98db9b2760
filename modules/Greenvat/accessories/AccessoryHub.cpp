/*
 * Looks a blueprint up by its id, one after the other; an unknown id gives null.
 */
#include "modules/Greenvat/accessories/AccessoryHub.h"

#include <algorithm>

namespace Greenvat {

const AccessoryBlueprint* AccessoryHub::IDToBlueprint(int32_t id) const {
  const auto found = std::ranges::find(m_Blueprints, id, &AccessoryBlueprint::id);
  return found == m_Blueprints.end() ? nullptr : &*found;
}

}  // namespace Greenvat
