#pragma once
// Who drives the play module that is open, and the masters that it calls, in the order in which they started.
#include <vector>

#include "engine/core/Object.h"

namespace Toolkit {

class MasterBehaviour;

class Root {
 public:
  static void SetRoot(MasterBehaviour* rootBehaviour);  // forgets the masters of the root before
  static void AddMaster(MasterBehaviour* master);       // ignored as long as there never was a root
  static void RemoveMaster(MasterBehaviour* master);

  static inline engine::Ref<MasterBehaviour> root;
  static inline std::vector<MasterBehaviour*> MasterBehaviours;
};

}  // namespace Toolkit
