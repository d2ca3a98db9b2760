/*
 * Runs a guest as a small state machine: each frame an idle guest opens its mouth for what is
 * offered or glances around, and routines carry it through chewing and the verdict back to IDLE.
 * Food comes in through Eat and drink through Drink. Both need an open mouth, except that food can
 * also be pushed in while the guest chews or reacts. Both ways end in ReactRoFoodCO, which looks
 * the verdict up in the voice's list and plays it. The routines share the state, the clips and the
 * eyes, so Eat, QuitDrinking and ReactToSpawnFood stop the running ones when they cut in.
 */
#include "modules/Simmerly/guests/CharacterController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterMouth.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// Then, in the class, queues clips with the same 0.12 written out. The waits that take kFade off a
// clip's length count on the two being equal.
static constexpr float kFade = 0.12f;                                                    // from clip to clip
static constexpr float SpawnFoodReactionDelay = 0.5f, SpawnLiquidReactionDelay = 0.25f;  // seconds

void CharacterReaction::Fields(FieldVisitor& f) {
  f("value", value), f("clip", clip), f("sound", sound), f("busy", busy), f("eyesOff", eyesOff),
      f("isWhole", isWhole), f("endsEarly", endsEarly);
}

void CharacterVoice::Fields(FieldVisitor& f) {
  f("Reactions", Reactions), f("Bite", Bite), f("ChewSmall", ChewSmall), f("ChewMedium", ChewMedium),
      f("ChewBig", ChewBig), f("ChewCrunshy", ChewCrunshy), f("Drinking", Drinking), f("Gaping", Gaping),
      f("DrinkGaping", DrinkGaping), f("Ignore", Ignore), f("Idle", Idle), f("IdleLooking", IdleLooking),
      f("Greeting", Greeting);
  f("HappyReaction1", HappyReaction1), f("HappyReaction2", HappyReaction2),
      f("DislikeReaction", DislikeReaction), f("HotFood", HotFood), f("ReatToOverSpice", ReatToOverSpice);
}

void CharacterController::Fields(FieldVisitor& f) {
  f("FoodEvaluation", FoodEvaluation), f("voice", voice), f("face", face), f("animation", animation),
      f("cec", cec), f("voicePitch", voicePitch), f("BigChewingArea", BigChewingArea),
      f("MediumChewingArea", MediumChewingArea), f("BurpTimeingCountDelay", BurpTimeingCountDelay),
      f("BurpCount", BurpCount);
  // The clips call these by name while they play, so a name that changes here has to change in the
  // clips too.
  f.Operation("Particle_CharacterChew", this, &CharacterController::Particle_CharacterChew);
  f.Operation("Particle_CharacterSneeze", this, &CharacterController::Particle_CharacterSneeze);
  f.Operation("Particle_CharacterSpit", this, &CharacterController::Particle_CharacterSpit);
  f.Operation("Particle_CharacterSpit2", this, &CharacterController::Particle_CharacterSpit2);
  f.Operation("Particle_CharacterHotFood", this, &CharacterController::Particle_CharacterHotFood);
  f.Operation("Particle_CharacterThirsty", this, &CharacterController::Particle_CharacterThirsty);
  f.Operation("Particle_CharacterHotSpicy", this, &CharacterController::Particle_CharacterHotSpicy);
  f.Operation("Particle_CharacterSour", this, &CharacterController::Particle_CharacterSour);
  f.Operation("Particle_CharacterSweat", this, &CharacterController::Particle_CharacterSweat);
  f.Operation("Particle_CharacterBurp", this, &CharacterController::Particle_CharacterBurp);
  f.Operation("Particle_CharacterLove", this, &CharacterController::Particle_CharacterLove);
  f.Operation("Particle_CharacterDizzy", this, &CharacterController::Particle_CharacterDizzy);
}

void CharacterController::OnStart() {
  animation->Play("IdleClip");
  // Reads the request and clears it in one step, so that one request gives one greeting.
  if (std::exchange(*DoGreetingAnimation, false)) StartRoutine(Greet());
}

// --- Clips and sounds

void CharacterController::Now(const std::string& clip) {
  // Without the rewind a clip that is already playing would carry on from where it is instead of
  // starting again.
  animation->Rewind(clip);
  animation->CrossFade(clip, kFade);
}

float CharacterController::Length(const std::string& clip) const {
  Ref<AnimationState> state = animation->State(clip);
  // A clip that the animation doesn't have counts as 0 seconds long instead of failing.
  return state ? state->Length() : 0;
}

void CharacterController::Say(const Effect& sound) {
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  // An empty sound returns before the fade, so what the guest is saying goes on.
  if (!player || !sound) return;
  player->FadeOutEffectByPlayId(lastPlayId_, kFade);
  // Varies the guest's own pitch a little so that repeats don't sound alike: a voicePitch of 1
  // gives 0.96 to 1.05.
  Ref<SASource> source = player->PlayEffect(sound, 1, voicePitch * Random::Range(0.96f, 1.05f));
  // Back to 0 when nothing was played, so that the next call doesn't name the older sound again.
  lastPlayId_ = source ? source->PlayID : 0;
}

// --- Food at its mouth

bool CharacterController::WillIngoreFood(const FoodGameObject& food) const {
  // Only a score below the Hate mark is refused; food exactly at the mark is still accepted.
  return FoodEvaluation->EvaluateFood(*food.Instance, true) < FoodEvaluation->Hate;
}

void CharacterController::OpenMouth(bool willIgnore, bool drink) {
  state = CharacterState::GAPEING;
  closeMouthTimer_ = 0;
  // This choice outlives the opening: Gape takes its patience from it, CloseMouth its clip, and
  // Eat and Drink what they accept.
  gapeingState = willIgnore ? CharacterGapeingState::IGNORE
                 : drink    ? CharacterGapeingState::DRINK
                            : CharacterGapeingState::NORMAL;
  cec->ReverseBending = willIgnore;
  Now(willIgnore ? "IgnoreFoodInClip" : drink ? "OpenMouthDrinkClip" : "OpenMouthClip");
  Then(willIgnore ? "IgnoreFoodIdleClip" : drink ? "MouthOpenIdelDrinkClip" : "MouthOpenIdelClip");
  // One that opens again at once needn't say it again.
  constexpr double kAgain = 0.2;
  // A refusal is voiced each time, a gape only when the last opening is more than 0.2 s ago.
  // Opening at 10.0 after 9.9 stays silent, but still moves lastGapeing_ on to 10.0.
  if (willIgnore || Time::Now() - lastGapeing_ > kAgain)
    Say(willIgnore ? voice->Ignore : drink ? voice->DrinkGaping : voice->Gaping);
  lastGapeing_ = Time::Now();
}

void CharacterController::CloseMouth() {
  state = CharacterState::IDLE;
  // Set for refused food; left on, it would keep the head turned away from whatever comes next.
  cec->ReverseBending = false;
  Now(gapeingState == CharacterGapeingState::IGNORE  ? "IgnoreFoodOutClip"
      : gapeingState == CharacterGapeingState::DRINK ? "CloseMouthDrinkClip"
                                                     : "CloseMouthClip");
  Then("IdleClip");
}

void CharacterController::Gape(bool isServed) {
  // A short gap in the offer doesn't shut the mouth: after 0.15 s it is still open, after 0.25 s
  // it closes. A guest that refuses food keeps its pose until the gap is over 0.5 s.
  closeMouthTimer_ = isServed ? 0 : closeMouthTimer_ + Time::DeltaTime();
  if (closeMouthTimer_ > (gapeingState == CharacterGapeingState::IGNORE ? 0.5f : 0.2f)) CloseMouth();
}

void CharacterController::OnFrame() {
  Ref<FoodGameObject> held = CharacterMouth::Instance() ? CharacterMouth::Instance()->GotFood() : nullptr;
  Ref<DrinkingGlass> glass = DrinkingGlass::Instance();
  bool drinkReady = glass && glass->GotDrink() && DrinkingStraw::Instance()->CanDrink();
  if (state == CharacterState::GAPEING) {
    // Apart from a ready drink, only the food it opened for keeps the mouth open. When another
    // food takes its place the timer runs out and the mouth closes, so that the new one is judged
    // by its own opening.
    Gape(drinkReady || (held && held == gapeFgo_));
  } else if (IsIdle() && held) {
    // Kept for the check above and for Eat, which in a normal gape takes this food and no other.
    gapeFgo_ = held;
    OpenMouth(WillIngoreFood(*held), false);
  } else if (IsIdle() && drinkReady) {
    OpenMouth(false, true);
  } else if (IsIdle()) {
    GlanceAround();
  }
  // Drawn anew in each frame that isn't idle, so a glance comes at the earliest 5 seconds after
  // the guest has become idle again.
  if (!IsIdle()) lookAtFoodRandomlyTimer_ = Random::Range(5.f, 8.f);
  FaceCamera();
}

// Halfway, when the view moves aside.
void CharacterController::FaceCamera() {
  constexpr float kAway = 8;
  if (!GameCamera::Instance()) return;
  float aside = GameCamera::Instance()->Owner().Position().x - Owner().Position().x;
  // The angle to the camera over a depth of 8, cut to three quarters: a camera 8 units aside gives
  // 45 degrees, of which 33.75 are passed on.
  cec->ExtraRotation = 0.75f * std::atan2(aside, kAway) * kRadToDeg;
}

void CharacterController::GlanceAround() {
  lookAtFoodRandomlyTimer_ -= Time::DeltaTime();
  // Without a FoodController the timer isn't drawn anew, so the next idle frame tries again.
  if (lookAtFoodRandomlyTimer_ > 0 || !FoodController::Instance()) return;
  lookAtFoodRandomlyTimer_ = Random::Range(5.f, 8.f);
  Ref<FoodGameObject> food = FoodController::Instance()->GetRandomActiveFood();
  // With no food, or the same one as last time, it makes an idle sound and doesn't look.
  if (!food || food == lastLookAtFood_) return Say(voice->Idle);
  Say(voice->IdleLooking);
  cec->LookAtFood(food, 4);
  lastLookAtFood_ = food;
}

// --- Eating

void CharacterController::Eat(FoodGameObject& food) {
  // Comes before anything is stopped, so that food it won't take can't break off a meal or a
  // reaction.
  if (!food.Eatable() || food.IsAttaching() || WillIngoreFood(food)) return;
  if (state == CharacterState::EATING || state == CharacterState::REACTING) {
    // The state is left as it is, because StartEating tells from it whether this bite joins one
    // that is still being chewed.
    StopAllRoutines();
    return StartEating(food, false);
  }
  // IDLE and BUSY end here: the mouth is shut, or the reaction mustn't be broken off.
  if (state != CharacterState::GAPEING) return;
  // A mouth opened for a straw takes whatever acceptable food comes and chews it without a wait.
  // One opened in refusal takes nothing.
  if (gapeingState == CharacterGapeingState::DRINK)
    StartEating(food, true);
  else if (gapeingState == CharacterGapeingState::NORMAL && gapeFgo_ == &food)
    StartEating(food, false);
}

// Food that is pushed into a full mouth adds up.
void CharacterController::StartEating(FoodGameObject& food, bool skipDelay) {
  // Fetched before EatUp, since the routine still reads size, colour and frying from the instance
  // after the food has been eaten up.
  Ref<FoodInstance> instance = food.Instance;
  // Has to be read before EatCO sets EATING, or each bite would count as pushed into a full mouth.
  bool forceFeeding = state == CharacterState::EATING;
  float time = food.EatUp(MouthCenter());
  FoodController::Instance()->Forget(instance);
  // Chewing begins after 60 % of the time that EatUp returns: 0.5 s gives a wait of 0.3 s.
  StartRoutine(EatCO(instance, skipDelay ? 0 : 0.6f * time, forceFeeding));
}

// Who eats too fast has to burp.
FoodValue CharacterController::CountBites(FoodValue value) {
  // With a delay of 1.5 s and a BurpCount of 2, bites at 0, 1 and 2 s count as 0, 1 and 2, and the
  // third turns into a burp. A gap of 1.5 s or more starts again at 0.
  eatInRow_ = Time::Now() - lastEatTime_ < BurpTimeingCountDelay ? eatInRow_ + 1 : 0;
  lastEatTime_ = Time::Now();
  bool isSpicy = value == FoodValue::SALTY || value == FoodValue::PEPPERY || value == FoodValue::HOT ||
                 value == FoodValue::SOUR;
  // The four strong tastes are shown even when a burp is due. A burp doesn't reset the count, so
  // the next quick bite burps too.
  return eatInRow_ < BurpCount || isSpicy ? value : FoodValue::BURP;
}

Routine CharacterController::EatCO(Ref<FoodInstance> food, float delay, bool forceFeeding) {
  state = CharacterState::EATING;
  // Also clears a drink gape, so that Drink and QuitDrinking don't take this meal for a drink.
  gapeingState = CharacterGapeingState::NORMAL;
  cec->ReverseBending = false;
  // Judged ahead of the wait, so that the time between bites is measured without the delay before
  // the chewing.
  FoodValue value = CountBites(FoodEvaluation->EveluateFood(*food));
  co_await Seconds(delay);
  Vector2 whole = food->RootAABB().Size();
  // Adds what is still in the mouth. With the default limits, a first bite of 1.0 chews small, a
  // second pushed in makes 2.0 and chews medium, and a third makes 3.0 and chews big.
  float area = lastEatArea_ = whole.x * whole.y + (forceFeeding ? lastEatArea_ : 0);
  int size = area > BigChewingArea ? 2 : area > MediumChewingArea ? 1 : 0;
  currentEatingColor_ = food->GetSliceColor();
  static const std::string kClips[] = {"ChewingSmall", "ChewingMedium", "ChewingBig"};
  // Shares its index with kClips, so both lists have to keep the order small, medium, big.
  const Effect sounds[] = {voice->ChewSmall, voice->ChewMedium, voice->ChewBig};
  Now(kClips[size]);
  PlayEffect(voice->Bite);
  // Fully deep-fried food crunches whatever its size, while the clip still goes by size.
  Say(food->DeepFryed >= 1 ? voice->ChewCrunshy : sounds[size]);
  // One fade shorter than the clip, because the verdict's clip blends in over its end.
  float chewing = Length(kClips[size]) - kFade;
  co_await ReactRoFoodCO(value, chewing, false);
}

// After the chewing; forced, at once.
Routine CharacterController::ReactRoFoodCO(FoodValue value, float delay, bool force) {
  // A value without an entry skips the wait as well, and the guest is idle again at once.
  auto found = std::ranges::find(voice->Reactions, value, &CharacterReaction::value);
  if (found != voice->Reactions.end()) {
    // A copy, so that the routine doesn't depend on the voice's list while it sleeps.
    CharacterReaction reaction = *found;
    if (reaction.eyesOff == 1) cec->Disable();
    force ? Now(reaction.clip) : Then(reaction.clip);
    co_await Seconds(delay);
    lastEatArea_ = 0;
    // This decides whether Eat may break in from here on: it can during REACTING, but not during
    // BUSY.
    state = reaction.busy ? CharacterState::BUSY : CharacterState::REACTING;
    if (reaction.eyesOff == 2) cec->Disable();
    Say(reaction.sound);
    float length = Length(reaction.clip);
    if (reaction.isWhole) {
      // A forced clip has already run for one kFade during the delay, so one more comes off. A
      // clip of 2 s with endsEarly 0 waits 1.76 s when forced and 1.88 s otherwise; both end one
      // fade before the clip does.
      co_await Seconds(length - reaction.endsEarly - (force ? 2 * kFade : kFade));
      Then("IdleClip");
      co_await NextFrame();
    } else {
      Then("IdleClip");
      // The guest is free before the clip is over, so that it can soon open its mouth again: 2 s
      // give 0.8 * 1.88, about 1.5 s.
      co_await Seconds(0.8f * (length - kFade));
    }
  }
  // Undoes both kinds of eyesOff, also one left over from a reaction that a later bite broke off.
  cec->Enable();
  state = CharacterState::IDLE;
  lastEatArea_ = 0;
}

// --- Drinking

FoodValue CharacterController::EveluateDrink() const {
  Ref<FoodController> foods = FoodController::Instance();
  return FoodEvaluation->EveluateDrink(foods->liquidFood, foods->Liquid);
}

bool CharacterController::Drink() {
  if (gapeingState != CharacterGapeingState::DRINK) return false;
  // Starts only from an open mouth, so further calls while it drinks don't start a second routine.
  // The answer turns false once the reaction begins.
  if (state == CharacterState::GAPEING) StartRoutine(DrinkCO());
  return state == CharacterState::EATING;
}

Routine CharacterController::DrinkCO() {
  state = CharacterState::EATING;
  Now("DrinkingClip");
  Say(voice->Drinking);
  currentEatingColor_ = FoodController::Instance()->Liquid.colorTarget;
  float drinking = Length("DrinkingClip") - kFade;
  // The drink is judged here, as the drinking starts; QuitDrinking judges it anew when it is cut
  // short.
  co_await ReactRoFoodCO(EveluateDrink(), drinking, false);
}

void CharacterController::QuitDrinking() {
  if (state != CharacterState::EATING || gapeingState != CharacterGapeingState::DRINK) return;
  StopAllRoutines();
  currentEatingColor_ = FoodController::Instance()->Liquid.colorTarget;
  // Keeps food out during the short fade into the verdict, and makes a second call return at once.
  state = CharacterState::BUSY;
  StartRoutine(ReactRoFoodCO(EveluateDrink(), kFade, true));
}

// --- What goes on in the kitchen

Routine CharacterController::React(std::string clip, Effect sound, CharacterState during) {
  // No longer idle, so OnFrame leaves the clips alone until the routine ends.
  state = during;
  Say(sound);
  Now(clip);
  Then("IdleClip");
  co_await Seconds(0.8f * (Length(clip) - kFade));
  state = CharacterState::IDLE;
}

void CharacterController::ReactTo(FoodValue value) {
  // One draw settles both clip and sound, so that the two belong together.
  bool first = Random::Range(0, 2) == 0;
  if (value == FoodValue::LOVE || value == FoodValue::LIKE || value == FoodValue::SUPER_LOVE)
    StartRoutine(React(first ? "HappyReactionClip1" : "HappyReactionClip2",
                       first ? voice->HappyReaction1 : voice->HappyReaction2, CharacterState::REACTING));
  // Verdicts in neither group get no clip and no sound here.
  if (value == FoodValue::HATE || value == FoodValue::IGNORE)
    StartRoutine(React("DislikeReactionClip", voice->DislikeReaction, CharacterState::REACTING));
}

void CharacterController::ReactToSpawnFood(const Ref<FoodGameObject>& food) {
  // Food that appears doesn't disturb a guest that is eating, gaping or reacting.
  if (!IsIdle() || !food) return;
  FoodValue value = FoodEvaluation->EveluateFood(*food->Instance, false);
  if (value != FoodValue::NEUTRAL && value != FoodValue::WARM) {
    cec->LookAtFood(food, 2);
    // Even an idle guest can have a routine waiting, such as ReactToLiquid, which would otherwise
    // start a second reaction over this one.
    StopAllRoutines();
    ReactTo(value);
  } else if (food->Instance->Heat > 0.1f) {
    StopAllRoutines();
    StartRoutine(React("HotFoodClip", voice->HotFood, CharacterState::REACTING));
    // The last argument lets hot food draw the eyes away even from a finger.
    cec->LookAtFood(food, 2.5f, true);
  }
}

Routine CharacterController::ReactLater(Ref<FoodGameObject> food) {
  co_await NextFrame();
  cec->LookAtFood(food, 2);
  co_await Seconds(SpawnFoodReactionDelay);
  // Gives way when the eyes have been handed a thing such as a glass meanwhile.
  if (!cec->GotLookAtTransform()) ReactToSpawnFood(food);
}

Routine CharacterController::ReactToLiquid(Ref<SceneObject> glass) {
  co_await NextFrame();
  // One frame later than ReactLater, but with half its delay. When food and drink appear together
  // the glass is thus normally set before the food's check, and the drink gets the reaction.
  co_await NextFrame();
  cec->LookAtTransform(glass, 2);
  co_await Seconds(SpawnLiquidReactionDelay);
  if (IsIdle()) ReactTo(EveluateDrink());
}

// A drink complains once until a food does, and a food until another one or a drink does.
void CharacterController::ReactToOverSpice(const FoodInstance* food, const Ref<SceneObject>& drink) {
  if (!IsIdle() || (drink ? lastWasDrink_ : food == lastCombineOverSpiceObject_)) return;
  lastWasDrink_ = static_cast<bool>(drink);
  // Only compared as an address and not followed, so it doesn't matter here whether that food
  // still exists.
  lastCombineOverSpiceObject_ = food;
  StartRoutine(React("ReatToOverSpiceClip", voice->ReatToOverSpice, CharacterState::REACTING));
  if (drink) cec->LookAtTransform(drink, 2);
}

Routine CharacterController::Greet() {
  // Set before the wait, so that the guest doesn't open its mouth in the 0.4 s ahead of its
  // greeting. React sets it back to IDLE at the end.
  state = CharacterState::BUSY;
  co_await Seconds(0.4f);
  Routine greeting = React("GreetingClip", voice->Greeting, CharacterState::BUSY);
  co_await greeting;
}

// --- What comes out of its mouth

void CharacterController::Fire(ParticleHub::ParticleEffect ParticleHub::*effect, int count,
                               const Color& color) {
  FireEffect(effect, MouthCenter(), count, color);
}

void CharacterController::Particle_CharacterChew(int count) {
  // EatCO sets the colour before it starts the chewing clip, so the crumbs match the food in the
  // mouth.
  Fire(&ParticleHub::CharacterChew, count, currentEatingColor_);
  Fire(&ParticleHub::CharacterChewSaliva, count, currentEatingColor_);
}
void CharacterController::Particle_CharacterSneeze() {
  Fire(&ParticleHub::CharacterSneeze, 40, currentEatingColor_);
  FireEffect(&ParticleHub::CharacterCameraSneeze, {}, 12, currentEatingColor_);
}
void CharacterController::Particle_CharacterSpit() {
  Fire(&ParticleHub::CharacterSpit1, 34, currentEatingColor_);
}
void CharacterController::Particle_CharacterSpit2() {
  Fire(&ParticleHub::CharacterSpit2, 34, currentEatingColor_);
  FireEffect(&ParticleHub::CharacterCameraSneeze, {}, 12, currentEatingColor_);
}
void CharacterController::Particle_CharacterHotFood() {
  // White instead of currentEatingColor_: this doesn't depend on what was eaten.
  Fire(&ParticleHub::CharacterHotFoodSmoke, 6, Color::White());
}
void CharacterController::Particle_CharacterThirsty() {
  Fire(&ParticleHub::CharacterThirsty, 5, Color::White());
}
void CharacterController::Particle_CharacterHotSpicy() {
  Fire(&ParticleHub::CharacterHotSpicy, 26, Color::White());
}
void CharacterController::Particle_CharacterSour() {
  Fire(&ParticleHub::CharacterSour, 10, currentEatingColor_);
}
void CharacterController::Particle_CharacterSweat() {
  // Measured from the mouth, so that it moves with the face: sweat starts 2.2 above it, love 1.4
  // and dizziness 2.6.
  FireEffect(&ParticleHub::CharacterSweat, MouthCenter() + Vector2(0, 2.2f), 6);
}
void CharacterController::Particle_CharacterBurp() { Fire(&ParticleHub::CharacterBurp, 26, Color::White()); }
void CharacterController::Particle_CharacterLove() {
  FireEffect(&ParticleHub::CharacterLove, MouthCenter() + Vector2(0, 1.4f), 8);
}
void CharacterController::Particle_CharacterDizzy() {
  FireEffect(&ParticleHub::CharacterDizzy, MouthCenter() + Vector2(0, 2.6f), 3);
}

}  // namespace Simmerly
