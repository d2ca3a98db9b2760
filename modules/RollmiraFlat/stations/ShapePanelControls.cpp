/*
 * Turns touches at the shape machine's panel into shape properties and a selected shape. TakeTouch
 * claims a finger that is close enough to the control, the touch methods write to shapeMachine at
 * once, and Tick only eases what is seen towards the state they left behind. The picture may
 * therefore lag behind the machine, but it never drives it.
 */
#include "modules/RollmiraFlat/stations/ShapePanelControls.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

void ShapePanelControlLever::Fields(FieldVisitor& f) {
  f("shapeMachine", shapeMachine), f("leverPivot", leverPivot), f("shapeProperty", shapeProperty),
      f("maxPosition", maxPosition), f("level", level);
}

Ref<Touchable> ShapePanelControlLever::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.55f || std::abs(away.y) > maxPosition + 0.6f) return nullptr;
  held_ = true;
  Game::Play(Sound::Take, 0.8f);
  return this;
}

void ShapePanelControlLever::MoveTouch(Vector2, Vector2 to) {
  level = InverseLerp(-maxPosition, maxPosition, to.y - Owner().Position().y);
  // This one works upside down: the machine gets 1 - level. The cap keeps that at 0.25 or more
  // during a move, so a finger that gives level 0.9 is held at 0.75 and sends 0.25.
  bool squeezes = shapeProperty == ShapeProperty::ExtrudeShape;
  if (squeezes) level = std::min(level, 0.75f);  // however it is held, it works
  shapeMachine->SetShapeProperty(shapeProperty, squeezes ? 1 - level : level);
}

void ShapePanelControlLever::EndTouch(Vector2) {
  held_ = false;
  if (shapeProperty != ShapeProperty::ExtrudeShape) return;
  // Level 1 is the position that stands for property 0; Tick slides the pivot there.
  level = 1;
  shapeMachine->SetShapeProperty(shapeProperty, 0);
}

void ShapePanelControlLever::Tick() {
  lerpedLevel_ = Lerp(lerpedLevel_, level, Share(held_ ? 25 : 10));
  leverPivot->SetLocalPosition({0, Lerp(-maxPosition, maxPosition, lerpedLevel_)});
  leverPivot->SetLocalScale(Lerp(leverPivot->LocalScale().x, held_ ? 1.15f : 1, Share(14)));
}

Ref<Touchable> ShapePanelControlButton::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.6f) return nullptr;
  held_ = true;
  shapeMachine->SetShapeProperty(shapeProperty, 1);
  Game::Play(Sound::Take);
  return this;
}

void ShapePanelControlButton::EndTouch(Vector2) {
  held_ = false;
  CallAfter(0.55f, [this] {  // a tap is enough
    // held_ is read when the delay ends, so a new press in the meantime is not cut off.
    if (!held_) shapeMachine->SetShapeProperty(shapeProperty, 0);
  });
}

void ShapePanelControlButton::Tick() {
  size_ = Lerp(size_, held_ ? 0.8f : 1, Share(18));
  Owner().SetLocalScale(size_);
}

void ShapePanelShapeSelector::Fields(FieldVisitor& f) {
  f("shapeMachine", shapeMachine), f("shapes", shapes), f("faces", faces);
}

Ref<Touchable> ShapePanelShapeSelector::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.75f || std::abs(away.y) > 1.1f) return nullptr;
  Game::Play(Sound::Take, 1.2f);
  return this;
}

void ShapePanelShapeSelector::MoveTouch(Vector2 from, Vector2 to) { touchRot_ += (to.y - from.y) * 1.2f; }

void ShapePanelShapeSelector::EndTouch(Vector2 at) {
  // Beyond 0.3 faces, which is a quarter unit of finger travel, the direction of the swipe
  // decides; below that the half that was tapped does. Either way the drum moves on by exactly one
  // shape.
  int change = std::abs(touchRot_) > 0.3f ? (touchRot_ > 0 ? 1 : -1) : at.y > Owner().Position().y ? 1 : -1;
  touchRot_ = 0;
  // The index is left unwrapped so that the drum rolls on past the last shape instead of spinning
  // back. The double remainder wraps negatives too: with 5 shapes, -1 gives 4.
  shapeIndex_ += change;
  int count = static_cast<int>(shapes.size());
  shapeMachine->SetSelectedShape(shapes[static_cast<size_t>((shapeIndex_ % count + count) % count)]);
  Game::Play(Sound::Plop, 1.3f);
}

void ShapePanelShapeSelector::Tick() {
  turned_ = Lerp(turned_, static_cast<float>(shapeIndex_) + touchRot_, Share(12));
  int front = static_cast<int>(std::round(turned_)), count = static_cast<int>(shapes.size());
  for (int i = 0; i < static_cast<int>(faces.size()); ++i) {
    // The faces are centred on the front shape and reused as it changes: with 3 faces and front 2
    // they show 1, 2 and 3.
    int index = front + i - static_cast<int>(faces.size()) / 2;
    float angle = (turned_ - static_cast<float>(index)) * 0.95f;
    SceneObject& face = faces[static_cast<size_t>(i)]->Owner();
    faces[static_cast<size_t>(i)]->SetSprite(
        shapes[static_cast<size_t>((index % count + count) % count)].picture);
    face.SetLocalPosition({0, 0.85f * std::sin(angle)});
    // Cosine flattens a face as it turns away, and the floor of 0 hides one beyond a quarter turn.
    float size = 0.62f * std::max(std::cos(angle), 0.f);
    face.SetLocalScale({0.5f + size * 0.2f, size, 1});
  }
}

}  // namespace RollmiraFlat
