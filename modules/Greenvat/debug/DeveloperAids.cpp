/*
 * Adds buttons and toggles to the debug panel: skip a day, log the plant's joints, and force how
 * seeds come out. The joint text is built by walking the scene objects below the plant and
 * matching each with its jiggle bone. Without a panel OnStart adds nothing.
 */
#include "modules/Greenvat/debug/DeveloperAids.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "modules/Greenvat/game/SceneController.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/OverlayAids.h"

using namespace engine;

namespace Greenvat {

static std::string TextOf(const Vector3& v) {
  return Format("({0:0.###}, {1:0.###}, {2:0.###})", v.x, v.y, v.z);
}

// Matched by the address of the bone, not by its name; null for a joint that doesn't jiggle.
static const JiggleBone* JiggleOf(const CharacterPlant& plant, const SceneObject& joint) {
  for (const auto& point : plant.Figure().AttachmentPoints().GetAttachmentPoints())
    if (point->Jiggle() && point->Jiggle()->Bone() == &joint) return point->Jiggle();
  return nullptr;
}

// The way up and the way it points, seen from its parent, and the turn from there to how it rests.
static std::string TextOf(const JiggleBone& bone) {
  // The last turn is what remains after look, so look times it gives the rest again. A bone along
  // z with no turn at rest yields (0, 1, 0), (0, 0, 1) and no angles.
  const Vector3 axis = bone.LocalRest() * bone.boneAxis;
  const Quaternion look = Quaternion::FromTo({0, 0, 1}, axis);
  return TextOf(look * Vector3(0, 1, 0)) + " " + TextOf(axis) + " " +
         TextOf((look.Inverse() * bone.LocalRest()).EulerAngles());
}

std::string DebugStringsForTransformsAndJiggleBones(const CharacterPlant& plant, bool local, bool position,
                                                    bool rotation, bool scale, bool jiggle) {
  std::string text;
  // One budget for the whole walk, not for each branch: after 200 joints, depth first, the rest is
  // left out.
  int left = 200;
  // A lambda can't call itself by name, so it is handed itself.
  auto add = [&](auto& self, const SceneObject& joint) -> void {
    if (left-- <= 0) return;
    text += joint.Name() + ":\n";
    if (position) text += TextOf(local ? joint.LocalPosition() : joint.Position()) + "\n";
    if (rotation) text += TextOf(local ? joint.LocalEulerAngles() : joint.EulerAngles()) + "\n";
    if (scale) text += TextOf(local ? joint.LocalScale() : joint.LossyScale()) + "\n";
    if (const JiggleBone* bone = jiggle ? JiggleOf(plant, joint) : nullptr)
      text += " jiggle: " + TextOf(*bone) + "\n";
    text += "\n";
    for (const SceneObject* child : joint.Children()) self(self, *child);
  };
  add(add, plant.Owner());
  return text;
}

void DeveloperAids::OnStart() {
  Toolkit::DebugGUI* panel = Toolkit::DebugGUI::Instance().Get();
  if (!panel) return;
  panel->Button("A day later", {this, &DeveloperAids::MoveOnByADay}, "Greenvat");
  panel->Button("The plant's joints to the log", {this, &DeveloperAids::LogJoints}, "Greenvat");
  panel->Toggle("Seeds are always farted", {this, &DeveloperAids::SetAlwaysFart},
                CharacterAnimator::alwaysFart, "Greenvat");
  panel->Toggle("Seeds are always spat", {this, &DeveloperAids::SetAlwaysSpit}, CharacterAnimator::alwaysSpit,
                "Greenvat");
}

// Local values of the joints first, then a text for each jiggling attachment point, with the path
// of its object.
void DeveloperAids::LogJoints() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return;
  std::string text = DebugStringsForTransformsAndJiggleBones(*plant, true, true, true, true, true);
  for (const auto& point : plant->Figure().AttachmentPoints().GetAttachmentPoints())
    if (point->Jiggle()) text += point->Jiggle()->ToString(point->transform->Path());
  Log::Info(text);
}

// These flags belong to the class, not to one animator, so a toggle isn't tied to the current
// plant.
void DeveloperAids::SetAlwaysFart(bool always) { CharacterAnimator::alwaysFart = always; }
void DeveloperAids::SetAlwaysSpit(bool always) { CharacterAnimator::alwaysSpit = always; }

void DeveloperAids::MoveOnByADay() {
  // The offset is static and so outlives the reload, which lets the scene start again on the later
  // day.
  ++Timestamp::dayOffset;
  Toolkit::ReloadScene();
}

}  // namespace Greenvat
