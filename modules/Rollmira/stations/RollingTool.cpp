/*
 * Turns the food on a mat into one finished roll as a finger draws the sheet's edge upwards. The
 * touch methods set only status_ and target_; Tick moves progress_ after target_, has Show draw
 * it, and at either end of the range finishes the roll or returns the status to None. The
 * dispenser at the end asks the tool for another sheet, which is refused unless the status is
 * None.
 */
#include "modules/Rollmira/stations/RollingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"

using namespace engine;

namespace Rollmira {

static constexpr float kEnough = 0.55f;  // from here on it rolls on by itself

void RollingTool::Fields(FieldVisitor& f) {
  f("mat", mat), f("sheet", sheet), f("sheets", sheets), f("rice", rice), f("puff", puff),
      f("bottom", bottom), f("top", top);
}

// Includes inactive food, because Show hides what the edge has passed and Finish must still find
// it.
std::vector<Ref<Food>> RollingTool::Fillings() const {
  return mat->Owner().GetAllBelow<Food>(Inactive::kInclude);
}

bool RollingTool::HasFinishedRoll() const {
  std::vector<Ref<Food>> foods = Fillings();
  return std::any_of(foods.begin(), foods.end(),
                     [&](const Ref<Food>& food) { return food->Blueprint()->IsRoll(); });
}

Ref<Touchable> RollingTool::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (sheetSize_ < 0.9f || status_ == RollStatus::Completing || std::abs(away.x) > 2.3f ||
      std::abs(away.y) > 0.45f)
    return nullptr;
  status_ = RollStatus::Rolling;
  // Starts from where the edge is now, so a sheet caught while it unrolls goes on without a jump.
  target_ = progress_;
  Game::Play(Sound::Roll);
  return this;
}

void RollingTool::MoveTouch(Vector2 from, Vector2 to) {
  // Finger travel counts as a share of the sheet's height: with bottom -1 and top 1, moving up by
  // 0.5 adds 0.25.
  if (status_ == RollStatus::Rolling) target_ = Clamp01(target_ + (to.y - from.y) / (top - bottom));
}

void RollingTool::EndTouch(Vector2) {
  if (status_ != RollStatus::Rolling) return;
  status_ = target_ >= kEnough ? RollStatus::Completing : RollStatus::Rollback;
  target_ = status_ == RollStatus::Completing ? 1 : 0;
}

void RollingTool::PullNextSheet() {
  if (status_ != RollStatus::None) return;
  // Wraps round to the first sheet after the last; the list must not be empty.
  selected_ = (selected_ + 1) % sheets.size();
  sheetSize_ = 0;
  Game::Play(Sound::Roll);
}

void RollingTool::Tick() {
  float step = Time::DeltaTime();
  // While a finished roll lies on the mat the sheet shrinks towards 0, and TakeTouch refuses it
  // below 0.9. The exponential keeps the speed the same at different frame rates.
  sheetSize_ = Lerp(sheetSize_, HasFinishedRoll() ? 0 : 1, 1 - std::exp(-9 * step));
  // Moves at most 4 per second, so a full roll takes at least a quarter of a second. The clamp
  // lets it land on the target instead of only nearing it, which the tests against 1 and 0 below
  // depend on.
  progress_ += Clamp(target_ - progress_, -4 * step, 4 * step);
  Show();
  if (status_ == RollStatus::Completing && progress_ >= 1) Finish();
  if (status_ == RollStatus::Rollback && progress_ <= 0) status_ = RollStatus::None;
}

void RollingTool::Show() {
  sheet->Get<SpriteRenderer>()->SetSprite(sheets[selected_].picture);
  Get<SpriteRenderer>()->SetSprite(sheets[selected_].edge);
  // Its edge waves now and then, so that somebody takes it.
  float idle =
      status_ == RollStatus::None ? 0.06f * std::max(0.f, static_cast<float>(std::sin(Time::Now() * 4))) : 0;
  float edge = Lerp(bottom, top, progress_) + idle;
  Owner().SetLocalPosition({0, edge});
  Owner().SetLocalScale({sheetSize_, sheetSize_ * (0.7f + 0.7f * progress_), 1});
  // Only the part above the edge stays flat: with the edge at 0 between -1 and 1, the sheet is
  // half as high.
  sheet->SetLocalScale({sheetSize_, sheetSize_ * (top - edge) / (top - bottom), 1});
  // Fillings vanish as the edge reaches them and come back when it retreats; near progress 0 all
  // of them are shown, however low they lie.
  for (const Ref<Food>& food : Fillings())
    if (!food->Blueprint()->IsRoll())
      food->Owner().SetActive(progress_ < 0.05f || food->Owner().LocalPosition().y > edge + 0.1f);
}

void RollingTool::Finish() {
  Ref<Food> baked = Food::Make(sheets[selected_].roll, Owner().Position().XY());
  baked->RememberFood(rice);
  // Each filling is remembered by the new roll before its object is destroyed.
  for (const Ref<Food>& filling : Fillings()) {
    baked->RememberFood(*filling);
    Destroy(&filling->Owner());
  }
  baked->LieOn(*mat, mat->Owner(), mat->Owner().Position().XY());
  for (int i = 0; i < 10; ++i) {
    Flight flight{.picture = puff,
                  .color = Color(1, 1, 1, 0.75f),
                  .speed = Random::InsideCircle() * 3,
                  .seconds = 0.6f,
                  .fromSize = 0.4f,
                  .toSize = 1.1f};
    Particle::Throw(flight, baked->Owner().Position().XY());
  }
  Game::Play(Sound::Rolled);
  status_ = RollStatus::None;
  progress_ = target_ = sheetSize_ = 0;
}

Ref<Touchable> RollingToolSheetDispenser::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.65f) return nullptr;
  scale_ = 0.7f;
  rollingTool->PullNextSheet();
  return this;
}

void RollingToolSheetDispenser::Tick() {
  scale_ = Lerp(scale_, 1, 1 - std::exp(-10 * Time::DeltaTime()));
  Owner().SetLocalScale(scale_);
}

}  // namespace Rollmira
