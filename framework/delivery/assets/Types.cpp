#include "engine/core/Type.h"
#include "framework/delivery/assets/ResourceMap.h"
#include "framework/delivery/assets/ResourceReference.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/delivery/assets/SubmoduleMap.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ResourceMap>("MirelCore.ResourceMap");
  Types::Add<MirelCore::ResourceReference>("MirelCore.ResourceReference");
  Types::Add<MirelCore::SceneMap>("MirelCore.SceneMap");
  Types::Add<MirelCore::SubmoduleMap>("MirelCore.SubmoduleMap");
}
