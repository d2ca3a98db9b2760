#include "modules/Jiggum/objects/JObjectBlueprint.h"

#include <algorithm>

#include "engine/content/ContentError.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "modules/Jiggum/objects/JObjectView.h"

using namespace engine;

namespace Jiggum {

std::span<const EnumName> EnumNames(InventoryCategory) {
  static constexpr EnumName names[] = {{"Blocks", 0}, {"HomeBuilding", 1}, {"Nature", 2},
                                       {"Tech", 3},   {"Misc", 4},         {"PatternedBlocks", 5}};
  return names;
}

std::span<const EnumName> EnumNames(CollisionBehaviour) {
  static constexpr EnumName names[] = {{"None", 0}, {"Blocking", 1}, {"Collectible", 2}, {"Climbable", 3}};
  return names;
}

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
  return Types::Find(prefab.empty() ? "Jiggum.JObjectView" : "Jiggum." + prefab);
}

std::unique_ptr<JObjectView> JObjectBlueprint::MakeView() const {
  return std::unique_ptr<JObjectView>(static_cast<JObjectView*>(ViewType(Prefab)->make()));
}

// Characters meet the whole of a thing that says nothing else.
void JObjectHub::OnLoaded() {
  for (JObjectBlueprint& blueprint : m_Blueprints) {
    if (blueprint.Collider == Vector2()) blueprint.Collider = blueprint.Size;
    if (!ViewType(blueprint.Prefab)) throw ContentError("no things are called " + blueprint.Prefab);
  }
}

const JObjectBlueprint* BlueprintForType(JObjectType type) {
  const std::vector<JObjectBlueprint>& all = JObjectHub::Get().GetAllBlueprints();
  const auto found = std::find_if(all.begin(), all.end(),
                                  [&](const JObjectBlueprint& blueprint) { return blueprint.Type == type; });
  return found == all.end() ? nullptr : &*found;
}

std::span<const EnumName> EnumNames(JObjectType) {
  static constexpr EnumName names[] = {
      {"None", 0},
      {"Apple", 1},
      {"BeanStalk", 2},
      {"Bomb", 3},
      {"Cactus", 4},
      {"Chair", 5},
      {"Clock", 6},
      {"Cloud", 7},
      {"CoffeePot", 8},
      {"Diamond", 9},
      {"Eggplant", 10},
      {"Flag", 11},
      {"Lamp", 12},
      {"Propeller", 13},
      {"Rock", 14},
      {"Stub", 15},
      {"Table", 16},
      {"Toilet", 17},
      {"Tree1", 18},
      {"Tree2", 19},
      {"Tree3", 20},
      {"Turd", 21},
      {"VerticalGirder", 22},
      {"Fence", 23},
      {"Window", 24},
      {"Trumpet", 25},
      {"Fish", 26},
      {"Door", 27},
      {"Flower", 28},
      {"LampUpsideDown", 29},
      {"Mushroom", 30},
      {"Mushroom_Var", 31},
      {"Bed", 32},
      {"Berries_Red", 33},
      {"Berries_Blue", 34},
      {"Chimney", 35},
      {"Cloud_Rain", 36},
      {"Cloud_Snow", 37},
      {"Cloud_Thunder", 38},
      {"Donut", 39},
      {"Fridge", 40},
      {"Propeller_CameraFacing", 41},
      {"Radio", 42},
      {"Skeleton_Bone", 43},
      {"Skeleton_BoneX", 44},
      {"Skeleton_Skull", 45},
      {"SteeringWheel", 46},
      {"SteeringWheel_Boat", 47},
      {"Stove", 48},
      {"TreasureChest", 49},
      {"HighGrass", 50},
      {"TulipInVase", 51},
      {"TV", 52},
      {"Wheel", 53},
      {"Window_Round", 54},
      {"Fish_Big", 55},
      {"GirderConnector", 56},
      {"Sofa", 57},
      {"Balloon", 58},
      {"Shrubbery", 59},
      {"Rainbow", 60},
      {"DiscoBall", 61},
      {"SignPost", 62},
      {"TreeBranch", 63},
      {"Fireworks", 64},
      {"HeartFruit", 65},
      {"MovingObject", 66},
      {"Ladder", 67},
      {"Bunting", 68},
      {"Postbox", 69},
  };
  return names;
}

}  // namespace Jiggum
