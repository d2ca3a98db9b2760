/*
 * Answers taps inside a box around the object and eases it in and out of sight.
 */
#include "modules/RollmiraFlat/game/Tappable.h"

#include <cmath>

using namespace engine;

namespace RollmiraFlat {

void Tappable::Fields(FieldVisitor& f) {
  f("onTap", onTap), f("size", size), f("middle", middle), f("order", order), f("sound", sound);
}

bool Tappable::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY() - middle;
  return std::abs(away.x) <= size.x / 2 && std::abs(away.y) <= size.y / 2;
}

Ref<Touchable> Tappable::TakeTouch(Vector2 at) {
  // A hidden one refuses at once, even while it still shrinks.
  if (!shown_ || !IsAt(at)) return nullptr;
  jelly_.Push(4);
  Game::Play(sound);
  return this;
}

void Tappable::EndTouch(Vector2 at) {
  // Lifting the finger outside the box cancels the tap.
  if (shown_ && IsAt(at)) onTap();
}

void Tappable::Tick() {
  scale_ = Lerp(scale_, shown_ ? 1 : 0, Share(12));
  Squash(Owner(), scale_, jelly_.Step());
}

}  // namespace RollmiraFlat
