#pragma once
// Some mixtures of jellies become something else.
#include "modules/Jiggum/inventory/Item.h"

namespace Jiggum {

class JellyMergeDatabase {
 public:
  static Item MergeResultFromCompoundType(CompoundType mixture);  // none for most
};

}  // namespace Jiggum
