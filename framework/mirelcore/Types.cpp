/*
 * Registers the resource, scene and submodule types with the engine, each under a text name that
 * has to be kept in step by hand.
 */
#include "engine/core/Type.h"
#include "framework/mirelcore/ResourceMap.h"
#include "framework/mirelcore/ResourceReference.h"
#include "framework/mirelcore/SceneMap.h"
#include "framework/mirelcore/SubmoduleMap.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ResourceMap>("MirelCore.ResourceMap");
  Types::Add<MirelCore::ResourceReference>("MirelCore.ResourceReference");
  Types::Add<MirelCore::SceneMap>("MirelCore.SceneMap");
  Types::Add<MirelCore::SubmoduleMap>("MirelCore.SubmoduleMap");
}
