/*
 * Turns sunken food into juice and shows it on its way to the glass. While the juicer mixes, the
 * FoodScaner takes the food below the limit and reports its mean colour to the LiquidStream. That
 * starts the whirl in the jar, fills the glass and draws the falling line. Nobody tells the stream
 * to end: it runs on for a set time after the last report, then its tail follows its head down.
 */
#include "modules/Simmerly/tools/JuiceStream.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/tools/JuicerController.h"

using namespace engine;

namespace Simmerly {

// --- In the jar

void JuicerSplash::Fields(FieldVisitor& f) {
  f("GlassLiquid", GlassLiquid), f("UpDuration", UpDuration), f("DownDuration", DownDuration),
      f("LiquidUpSpeedCurve", LiquidUpSpeedCurve), f("LiquidDownSpeedCurve", LiquidDownSpeedCurve);
}

void JuicerSplash::StartRotation() {
  currentHorizontalCurve = Curve::Up;
  liquidGlassAnimationTime_ = 0;
}

void JuicerSplash::StopRotation() {
  // Further calls while it slows down must not start the slowing afresh; the juicer calls this
  // frame after frame near the end.
  if (currentHorizontalCurve != Curve::Up) return;
  currentHorizontalCurve = Curve::Down;
  liquidGlassAnimationTime_ = 0;
}

void JuicerSplash::OnFrame() {
  constexpr float glassLiquidInitialY = 0.25f;
  // Stands before the return and goes by the speed, so the juice stays visible until it has nearly
  // stopped.
  GlassLiquid->SetEnabled(glassLiquidSpeed_ > 0.02f);
  if (currentHorizontalCurve == Curve::None) return;
  bool isUp = currentHorizontalCurve == Curve::Up;
  liquidGlassAnimationTime_ += Time::DeltaTime() / (isUp ? UpDuration : DownDuration);
  float share = (isUp ? LiquidUpSpeedCurve : LiquidDownSpeedCurve)(liquidGlassAnimationTime_);
  // The curve gives the part of the remaining difference covered in this frame, not the part of
  // the whole way.
  glassLiquidSpeed_ = Lerp(glassLiquidSpeed_, isUp ? glassLiquidUpMaxSpeed_ : 0, Clamp01(share));
  glassLiquidX_ += glassLiquidSpeed_ * Time::DeltaTime();
  // The juice climbs with the speed: the offset is 0.25 at rest, 0.125 at half speed and 0 at full
  // speed.
  float y = glassLiquidInitialY * (1 - glassLiquidSpeed_ / glassLiquidUpMaxSpeed_);
  PropertyBlock block;
  block.SetVector("_Offset", {glassLiquidX_, y, 0, 0});
  GlassLiquid->SetPropertyBlock(block);
  GlassLiquid->SetColor(currentColor_.WithAlpha(0.92f));
}

// --- Into the glass

void LiquidStream::Fields(FieldVisitor& f) {
  f("render", render), f("liquid", liquid), f("juicerLiquid", juicerLiquid), f("StreamPS", StreamPS),
      f("MixPS", MixPS), f("ImpactPS", ImpactPS), f("SmallStreamArea", SmallStreamArea);
}

void LiquidStream::StreamFood(const Color& color, float totalArea) {
  // The first food of a run sets the colour outright, so it doesn't fade over from the last juice,
  // and decides alone whether the stream is a small one.
  if (std::exchange(firstRun_, false)) {
    currentColor_ = color;
    smallStream_ = totalArea < SmallStreamArea;
    firstRunTime_ = Time::Now();
    juicerLiquid->StartRotation();
  }
  // A small stream keeps the time of its first frame, so more food doesn't lengthen it.
  if (!smallStream_ || Time::Now() == firstRunTime_) lastStreamTime_ = Time::Now();
  colorTarget_ = color;
}

void LiquidStream::Flow() {
  const bool begins = !std::exchange(running_, true);
  if (begins) head_ = tail_ = 0;
  currentColor_ = Lerp(currentColor_, colorTarget_, Clamp01(20 * Time::DeltaTime()));
  const Color pale = Lerp(currentColor_, Color::White(), 0.5f);
  for (const Ref<ParticleSystem>& drops : {StreamPS, MixPS}) {
    drops->main.startColor = pale;
    if (begins) drops->Play();
  }
  liquid->Fill(currentColor_);
  ImpactPS->main.startColor = pale;
  ImpactPS->Owner().SetPosition(liquid->Surface());
  // Drops splash in the glass only once the stream has got there.
  if (head_ >= 1 && !ImpactPS->IsEmitting()) ImpactPS->Play();
}

// It falls from the spout, stands, and is cut off there when it ends.
void LiquidStream::Show() {
  constexpr float kFall = 4;  // ways a second
  head_ = std::min(1.f, head_ + kFall * Time::DeltaTime());
  // The tail leaves the spout when the flow ends and falls as fast as the head did, a quarter of a
  // second for the whole way.
  if (!running_) tail_ = std::min(1.f, tail_ + kFall * Time::DeltaTime());
  bool isSeen = !firstRun_ && tail_ < head_;
  render->SetEnabled(isSeen);
  if (!isSeen) return;
  const Vector2 from = Owner().Position().XY(),
                to(liquid->Owner().Position().x, std::min(liquid->Surface().y, from.y)),
                bend = Lerp(from, to, 0.25f) + Vector2(0.1f, 0.12f) * Clamp01(from.y - to.y);
  auto at = [&](float share) {
    // Both pieces meet in the bend at a share of 0.25, so the line has no gap.
    return share < 0.25f ? Lerp(from, bend, 4 * share) : Lerp(bend, to, (share - 0.25f) / 0.75f);
  };
  render->SetPositions({at(tail_), at(Lerp(tail_, head_, 0.3f)), at(Lerp(tail_, head_, 0.65f)), at(head_)});
  render->Style().SetColors(currentColor_, currentColor_);
}

void LiquidStream::OnFrame() {
  // The tail needs 0.25 s after the flow ends, so the stream is through at about 0.75. A new run
  // may begin from 0.8 on; sooner, Show would hide the rest of it.
  constexpr double kRuns = 0.5, kIsSeen = 0.8;  // seconds after the last food
  double since = Time::Now() - lastStreamTime_;
  if (since < kRuns)
    Flow();
  else if (std::exchange(running_, false))
    for (const Ref<ParticleSystem>& drops : {StreamPS, MixPS, ImpactPS}) drops->Stop();
  juicerLiquid->UpdateColor(currentColor_);
  if (running_) waterStreamLoopSource_.Play(&GameAudioHub::JuicerPourLoop);
  if (since > kIsSeen) firstRun_ = true;
  Show();
}

// --- What makes it

void FoodScaner::OnFrame() {
  const Ref<JuicerController>& juicer = JuicerController::Instance();
  if (!juicer || juicer->state != JuicerController::State::Mixing) return;
  FoodController& foods = *FoodController::Instance();
  Color sum(0, 0, 0, 1);
  float count = 0, totalArea = 0;
  for (const Ref<FoodInstance>& food : FoodController::Foods(foods.GetActiveFood())) {
    // Food counts as soon as its lowest point reaches the limit, even if most of it still sticks
    // out.
    if (!food->Object || juicer->GetLowestPoint(*food->Object) > juicer->MixLimit()) continue;
    Color juice = food->RootGetLiquidColor();
    sum = {sum.r + juice.r, sum.g + juice.g, sum.b + juice.b, 1};
    totalArea += food->HullArea;
    ++count;
    foods.MoveToLiquidFood(food);
  }
  // Every piece weighs the same, whatever its size: reds of 1 and 0.5 give 0.75. Without food
  // there is nothing to divide by and no report.
  if (count > 0)
    LiquidStream::Instance()->StreamFood({sum.r / count, sum.g / count, sum.b / count, 1}, totalArea);
}

}  // namespace Simmerly
