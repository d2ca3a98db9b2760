/*
 * Poses a skinned figure from plain scene objects and from numbers that clips animate. Each late
 * frame takes the same path: the body, neck, head and eyes first, then the arms, then the blend
 * shapes, the blink and the tint. The body follows the two objects above its owner, while look,
 * head, turn and blink are set from outside. The bones' world positions also tell others where the
 * mouth and the eyes are, moved into the kitchen's space while there is a Backdrop.
 */
#include "modules/Simmerly/guests/CharacterFace.h"

#include <algorithm>

#include "engine/render/Mesh.h"
#include "engine/scene/World.h"
#include "modules/Simmerly/cameras/Backdrop.h"

using namespace engine;

namespace Simmerly {

// The local height at which a hand lifts its arm by nothing. A hand at -0.75 gives a lift of 1,
// and from -0.35 on the lift stays at 1.4.
static constexpr float kHandsAtRest = -1.75f;

void CharacterFace::Fields(FieldVisitor& f) {
  f("figure", figure), f("leftHand", leftHand), f("rightHand", rightHand);
  f("open", open), f("wide", wide), f("smile", smile), f("skew", skew), f("tongue", tongue), f("lid", lid),
      f("squint", squint), f("raise", raise), f("frown", frown), f("pupil", pupil), f("cross", cross),
      f("blush", blush), f("puff", puff), f("tint", tint);
}

void CharacterFace::OnStart() {
  figure_ = figure->Get<SkinnedMeshRenderer>();
  place_ = figure->LocalPosition();
}

static Vector2 Seen(const Vector3& place) {
  Ref<Backdrop> room = Backdrop::Instance();
  return room ? room->InKitchen(place) : place.XY();
}
Vector2 CharacterFace::Mouth() const { return Seen(Bone("EatingPos")->Position()); }
Vector2 CharacterFace::Eyes() const {
  return Seen((Bone("LeftEye")->Position() + Bone("RightEye")->Position()) / 2);
}

void CharacterFace::OnLateFrame() {
  Stand();
  // The figure faces the viewer, so the left hand moves the right arm. The sign mirrors the
  // sideways swing.
  if (leftHand) MoveHand(leftHand, "RightArm", 1);
  if (rightHand) MoveHand(rightHand, "LeftArm", -1);
  ShowMood();
}

// It looks at the child: its left is the screen's right.
void CharacterFace::Stand() {
  // The owner must hang below a skull and that below a neck, as neither is checked.
  const SceneObject& skull = *Owner().Parent();
  const SceneObject& neck = *skull.Parent();
  auto lean = [](const SceneObject& object) {
    float degrees = object.LocalEulerAngles().z;
    // Makes the angle signed: 350 becomes -10, a small lean and not almost a full turn.
    return degrees > 180 ? degrees - 360 : degrees;
  };
  // Added to the place kept at the start, so that the offset doesn't pile up from frame to frame.
  figure->SetLocalPosition(place_ + skull.LocalPosition());
  figure->SetLocalEulerAngles({0, 180 - turn, 0});
  Bone("NeckBone")->SetLocalEulerAngles({-4 * this->head.y, -10 * this->head.x, -lean(neck)});
  // The turn counts here a second time, after that of the whole figure.
  Bone("HeadBone")->SetLocalEulerAngles({-12 * this->head.y, -14 * this->head.x - turn, -lean(skull)});
  Bone("HeadBone")->SetLocalScale(skull.LocalScale());
  for (float side : {-1.f, 1.f}) {
    // With cross at 0 both eyes follow look; at 1 look.x no longer matters and they turn 12
    // degrees in opposite directions.
    Vector2 way(-look.x * (1 - cross) - side * cross, look.y);
    Bone(side > 0 ? "RightEye" : "LeftEye")->SetLocalEulerAngles({-10 * way.y, 12 * way.x, 0});
  }
}

void CharacterFace::MoveHand(const Ref<SceneObject>& hand, const char* arm, float side) {
  float lift = std::clamp(hand->LocalPosition().y - kHandsAtRest, 0.f, 1.4f);
  SceneObject& shoulder = *Bone(arm);
  shoulder.SetLocalEulerAngles({-25 * lift, 0, side * 60 * lift});
  float wave = hand->LocalEulerAngles().z;
  Bone((std::string(arm) + "2").c_str())
      ->SetLocalEulerAngles({-20 * lift, 0, -(wave > 180 ? wave - 360 : wave)});
}

void CharacterFace::Show(const char* shape, float share) {
  const std::vector<BlendShape>& shapes = figure_->SharedMesh()->blendShapes;
  // A shape that the mesh doesn't have is passed over without a word.
  for (size_t i = 0; i < shapes.size(); ++i)
    if (shapes[i].name == shape) figure_->SetBlendShapeWeight(static_cast<int>(i), 100 * share);
}

// The mouth has one look at a time, or goes over from one to another: their shares never exceed the whole.
void CharacterFace::ShowMood() {
  // What is left of the whole. The calls below stand in order of rank: a full Sour leaves nothing
  // for the others.
  float gape = Clamp01(open), left = 1;
  auto mouth = [&](const char* shape, float share) {
    share = std::min(Clamp01(share), left);
    left -= share;
    // Shares of 0 are written too, or the last look would stay on the mesh.
    Show(shape, share);
  };
  // Begins at a squint of 0.7; 0.85 gives one half.
  float sour = Clamp01((squint - 0.7f) / 0.3f);
  mouth("Sour", sour);
  mouth("Chew", std::min(1.f, puff) * (0.3f + 2 * std::min(open, 0.35f)));
  mouth("Hot", (0.9f - pupil) * 2);
  mouth("Confused", smile < 0.1f ? cross : 0);
  mouth("Drink", open > 0.05f ? (0.45f - wide) * 5 : 0);
  mouth("Like", (smile - 0.4f) / 0.6f * (0.6f + 0.4f * gape));
  // The gape divides a bad mood: a smile of -1 with open at 0.3 asks for 0.3 Hate and 0.7 Dislike.
  mouth("Hate", -smile * gape);
  mouth("Dislike", -smile * (1 - gape));
  mouth("Open", gape);
  Show("Blink", std::max(blink, Clamp01(lid)) * (1 - sour));
  PropertyBlock block;
  block.SetColor("_Color", tint);
  figure_->SetPropertyBlock(block);
}

}  // namespace Simmerly
