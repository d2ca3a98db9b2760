#include "modules/Greenvat/game/Tracking.h"

namespace Greenvat {

// The first value of a name counts, and a name without a value doesn't.
void Tracking::SendEvent(const std::string& /*eventName*/, const std::vector<std::string>& keysAndValues) {
  parameters_.clear();
  for (size_t i = 1; i < keysAndValues.size(); i += 2)
    parameters_.emplace(keysAndValues[i - 1], keysAndValues[i]);
}

}  // namespace Greenvat
