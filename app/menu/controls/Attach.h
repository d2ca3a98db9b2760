#pragma once
// Puts an object under another one, in its middle and at its size. An object with a depth layer joins the
// other's layer.
#include "engine/scene/SceneObject.h"
#include "framework/base/scenes/Layer.h"

namespace VornaletBundle {

void AffixTo(engine::SceneObject& object, engine::SceneObject& parent);
void AffixTo(MirelCore::Layer& child, MirelCore::Layer& parent);
// The direct child of that name; made when there is none.
engine::SceneObject& FindOrCreateChild(engine::SceneObject& parent, const std::string& name);

}  // namespace VornaletBundle
