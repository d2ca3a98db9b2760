/*
 * Holds the kinds of things that content describes and finds them by their type. The first Get
 * loads the hub and later calls share it. OnLoaded refuses a list that the other functions
 * couldn't work with, and fills in colliders, before MakeView and the lookups use it.
 */
#include "modules/Jiggum/objects/JObjectBlueprint.h"

#include <algorithm>
#include <set>

#include "engine/content/ContentError.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "modules/Jiggum/objects/JObjectView.h"

using namespace engine;

namespace Jiggum {

void JObjectBlueprint::Fields(FieldVisitor& f) {
  f("Type", Type), f("Prefab", Prefab), f("Size", Size), f("BackgroundObject", BackgroundObject);
  f("DoubleRealmObject", DoubleRealmObject), f("InventoryCategory", Category);
  f("ColliderBehaviour", ColliderBehaviour), f("TopBehaviour", TopBehaviour);
  f("BottomBehaviour", BottomBehaviour), f("LeftBehaviour", LeftBehaviour),
      f("RightBehaviour", RightBehaviour);
  f("Collider", Collider), f("Toggle", Toggle), f("TriggerOnTap", TriggerOnTap);
  f("TriggerOnMagic", TriggerOnMagic), f("TriggerSound", TriggerSound),
      f("TriggerParticles", TriggerParticles), f("IsPrepopulated", IsPrepopulated);
}

const JObjectHub& JObjectHub::Get() {
  static Ref<JObjectHub> hub;
  if (!hub) hub = Resources::Load<JObjectHub>("Jiggum/JObjectHub");
  return *hub;
}

void JObjectHub::Fields(FieldVisitor& f) {
  f("m_Blueprints", m_Blueprints), f("PrepareDeleteCurve", PrepareDeleteCurve);
  f("BounceAnimCurve", BounceAnimCurve), f("DoorOpenCurve", DoorOpenCurve);
  f("FlagAnimCurve", FlagAnimCurve), f("RadioBounceCurve", RadioBounceCurve);
  f("PrepareDeleteLenght", PrepareDeleteLenght), f("TapCreateCurve", TapCreateCurve);
  f("TapCreateLength", TapCreateLength);
}

static const Type* ViewType(const std::string& prefab) {
  // "BedObject" becomes "Jiggum.BedObject", and an empty name the plain view. An unknown name
  // gives null, which OnLoaded tests for.
  return Types::Find(prefab.empty() ? "Jiggum.JObjectView" : "Jiggum." + prefab);
}

std::unique_ptr<JObjectView> JObjectBlueprint::MakeView() const {
  // Uses the class without a test, relying on OnLoaded having refused unknown names. The caller
  // owns the view.
  return std::unique_ptr<JObjectView>(static_cast<JObjectView*>(ViewType(Prefab)->make()));
}

// Characters meet the whole of a thing that says nothing else.
void JObjectHub::OnLoaded() {
  std::set<JObjectType> types;
  for (JObjectBlueprint& blueprint : m_Blueprints) {
    // The insertion fails for a type seen before. Without this, BlueprintForType would find the
    // first of the two and the second could never be reached.
    if (!types.insert(blueprint.Type).second)
      throw ContentError("two things are of the type " + NameOf(blueprint.Type));
    // A zero collider counts as not given.
    if (blueprint.Collider == Vector2()) blueprint.Collider = blueprint.Size;
    if (!ViewType(blueprint.Prefab)) throw ContentError("no things are called " + blueprint.Prefab);
  }
}

const JObjectBlueprint* BlueprintForType(JObjectType type) {
  const std::vector<JObjectBlueprint>& all = JObjectHub::Get().GetAllBlueprints();
  const auto found = std::find_if(all.begin(), all.end(),
                                  [&](const JObjectBlueprint& blueprint) { return blueprint.Type == type; });
  // Points into the hub's own list, so callers neither own nor delete it.
  return found == all.end() ? nullptr : &*found;
}

const JObjectBlueprint* BlueprintForSaved(JObjectType type) {
  const JObjectBlueprint* blueprint = BlueprintForType(type);
  if (!blueprint) Log::Warning("Could not find blueprint for type " + NameOf(type));
  return blueprint;
}

}  // namespace Jiggum
