#include "modules/Gizmoro/effects/CraneBlock.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

Ref<SceneObject> CraneBlock::MakeModel(int type, bool onGround, SceneObject& parent) {
  Ref<SceneObject> model = SceneObject::Create("Block", &parent);
  Ref<MeshRenderer> renderer = model->Add<MeshRenderer>();
  renderer->SetSharedMaterial(World::Instance()->blockMaterial);
  BlockHelper helper(renderer->OwnMesh());
  helper.AddBlock({-0.5f, 0, -0.5f}, type, onGround);
  helper.Finish();
  return model;
}

Ref<CraneBlock> CraneBlock::Make(const Vector3& place, const Block& block, SceneObject* parent) {
  Ref<SceneObject> object = parent ? SceneObject::Create("CraneBlock", parent)
                                   : MirelNavigation::SceneObjectUtil::CreateGameObject("CraneBlock");
  object->SetPosition(place);
  Ref<CraneBlock> made = object->Add<CraneBlock>();
  made->block_ = block;
  MakeModel(block.type, false, *object);
  return made;
}

Routine CraneBlock::Fall(int height) {
  constexpr float kGrowing = 0.25f;
  Vector3 corner = World::Instance()->Blocks().Corner(Owner().Position());
  Vector3 target{corner.x + 0.5f, static_cast<float>(height), corner.z + 0.5f};
  for (float time = 0; time < kGrowing || (Owner().Position() - target).Length() > 0.02f;
       co_await EndOfFrame()) {
    time += Time::DeltaTime();
    float share = Clamp01(time / kGrowing);
    // Springs up a little beyond its size.
    Owner().SetLocalScale(0.45f + 0.55f * share + 0.15f * std::sin(share * 3.14f));
    Owner().SetPosition(Lerp(Owner().Position(), target, 5 * Time::DeltaTime()));
  }
  Block landed;
  landed.type = static_cast<uint8_t>(World::Instance()->CurrentColor() + 1);
  World::Instance()->Blocks().Add(target, landed, height);
  Destroy(&Owner());
}

}  // namespace Gizmoro
