// Those who live in the jelly world, and how they are led.
#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

// Leads the characters of the current realm: it selects and steers one, ticks those in or near the
// view, and turns what happens to them into sounds, particles and wobble. EnterRealm ties the
// realm's events to Game and has to run after a change of sides. TickCharacters is the path of a
// frame: steering first, then strolls, bodies and views, and last the spawn orders. Character
// events come back through OnCharacter, which hands them to HearCharacter and SeeCharacter. The
// shared selected_, dragged_, hold_ and mode_ decide who strolls alone, whose steps are heard and
// which controls show.
static constexpr float kBubbles = 2.5f;  // a second
static constexpr float kNearby = 8;      // outside the view, they live on for so far
static constexpr float kVoices[] = {0.8f, 1.15f, 1.45f};

// Binds the handlers to whatever realm Here() returns now, so the world must have switched before
// this is called. ChangeSides takes them off the old realm first, which leaves one side reporting
// to Game.
void Game::EnterRealm() {
  Realm& realm = Here();
  realm.jellies.OnChanged = {this, &Game::OnChanged};
  realm.magic.OnLight = {this, &Game::OnLight};
  realm.crumbles.OnCrack = {this, &Game::OnCrack};
  realm.objects.OnEvent = {this, &Game::OnObject};
  world_->characters.OnEvent = {this, &Game::OnCharacter};
  // These point to characters and objects of the side that was left, so they are dropped before
  // the characters for the new realm are loaded. ChangeSides therefore notes the selected id
  // before it calls this.
  selected_ = dragged_ = nullptr;
  touched_ = nullptr;
  hold_ = Hold::kNothing;
  camera_.SetFollowedObject(nullptr);
  world_->characters.UpdateLoadedCharactersForRealm(realm);
  ShowSky();
  ShowCornerButton();
}

// --- Character mode

void Game::SelectCharacter(JCharacterController& character) {
  if (m_PhotoBooth->IsOpen()) m_PhotoBooth->LeavePhotoMode();
  tutorial_.SetInteractedWithCharacter();
  characterViews_[static_cast<size_t>(character.Id())].Greet();
  PlaySound(kGreet, kVoices[character.Id()]);
  selected_ = &character;
  camera_.SetFollowedObject(&character);
  // Going from one character to another ends here: the mode, the closed inventory and the tools
  // are already as they should be.
  if (mode_ == Mode::CharacterControl) return;
  SetMode(Mode::CharacterControl);
  inventory_.SetOpen(false);
  ShowTools();
}

void Game::LeaveCharacterMode() {
  if (mode_ != Mode::CharacterControl) return;
  // selected_ can be null while the mode is still CharacterControl, because EnterRealm clears it
  // without changing the mode.
  if (selected_) strolls_[static_cast<size_t>(selected_->Id())].Settle(*selected_);
  selected_ = nullptr;
  camera_.SetFollowedObject(nullptr);
  SetMode(Mode::Normal);
  ShowTools();
}

void Game::BeginPhotos() {
  // This has to come first: it sets Mode::Normal when a character was led, which would otherwise
  // overwrite Mode::Photo.
  LeaveCharacterMode();
  inventory_.SetOpen(false);
  SetMode(Mode::Photo);
  ShowTools();
  for (const Ref<SceneObject>& control : m_HiddenInPhotos) control->SetActive(false);
}

void Game::EndPhotos() {
  for (const Ref<SceneObject>& control : m_HiddenInPhotos) control->SetActive(true);
  SetMode(Mode::Draw);
  ShowTools();
}

void Game::ShowTools() {
  m_Toolbar->Show(mode_ == Mode::Normal || mode_ == Mode::Draw || mode_ == Mode::Delete);
  for (const Ref<Pictures::Popup>& popup : m_ControlPopups) popup->Show(mode_ == Mode::CharacterControl);
  ShowCornerButton(0.15f);
}

// It leads home, out of the other side, or back to the tools.
void Game::ShowCornerButton(float delay) {
  // The mode goes before the realm: while a character is led or photos are taken it is m_Close on
  // both sides. In the other modes the inside shows m_Outside and the outside m_Home.
  const Ref<Pictures::Popup>& shown = mode_ == Mode::CharacterControl || mode_ == Mode::Photo ? m_Close
                                      : Here().Id == Realm::kInside                           ? m_Outside
                                                                                              : m_Home;
  // The delay holds back just the button that appears; the other two leave at once, so they don't
  // overlap it for long.
  for (const Ref<Pictures::Popup>& button : {m_Home, m_Close, m_Outside})
    button->Show(button == shown, button == shown ? delay : 0);
}

void Game::CloseMode() {
  if (m_PhotoBooth->IsOpen()) return m_PhotoBooth->LeavePhotoMode();
  // Leaving ends in Mode::Normal, so Draw is set afterwards.
  LeaveCharacterMode();
  SetMode(Mode::Draw);
}

// The three pop in one after the other, in another order each time.
void Game::ToggleCharacterBar() {
  // A copy, since the loop empties it. Whether to show or hide is read once from the first popup,
  // before the loop changes that popup's own state.
  std::vector<Ref<Pictures::Popup>> bar = m_CharacterBar;
  const bool show = !bar.empty() && !bar[0]->IsShowing();
  inventory_.SetOpen(false);
  // With three popups the delays are 0, 0.1 and 0.2 seconds. Erasing the one just drawn keeps it
  // from being picked twice.
  for (float delay = 0; !bar.empty(); delay += 0.1f) {
    const auto next = bar.begin() + Random::Range(0, static_cast<int>(bar.size()));
    (*next)->Show(show, delay);
    bar.erase(next);
  }
}

void Game::ChooseCharacter(int id) {
  ToggleCharacterBar();
  // Without a controller the character isn't loaded on this side. The view then goes to the other
  // one, and ChangeSides selects the character by the id passed on here.
  if (JCharacterController* character = world_->characters.GetCharacterController(id))
    SelectCharacter(*character);
  else
    SwitchRealm(nullptr, id);
}

void Game::SteerSelected() {
  for (const Ref<CharacterControl>& control : m_Controls) {
    if (control->ActionType() != CharacterActionType::None) {
      // A control with a fixed action repeats it in each frame while held, with the time its touch
      // began. The code below the branch is for the contextual control, whose action depends on
      // the surroundings.
      if (control->IsHeld()) selected_->PerformAction({control->ActionType(), control->TouchTime()});
      continue;
    }
    const CharacterActionType available = selected_->AvailableContextualActionType();
    if (!control->IsHeld()) {
      // The exchange makes the stop go out once per action, not in each frame in which the control
      // is up.
      if (std::exchange(selectedContextualAction_, CharacterActionType::None) != CharacterActionType::None)
        selected_->OnContextActionStopped();
    } else if (control->TouchTime() >= Time::Now() - 1.5 * Time::DeltaTime()) {
      // Only a fresh touch may choose the action. The window is one and a half frames, about 25 ms
      // at 60 frames a second, so a touch of the last frame still counts. If nothing was available
      // then, holding on starts nothing later.
      selectedContextualAction_ = available;
    }
    // One that has begun may become a greater one, but never lets go by itself.
    const bool greater = available > selectedContextualAction_ && available != CharacterActionType::Drop;
    // "Greater" compares enum values, so the order of CharacterActionType matters here. A held
    // action goes on while it stays available, and changes to one of a higher value unless that is
    // Drop. When only a lower one is available, nothing is performed, but the action stays
    // remembered until release.
    if (selectedContextualAction_ == CharacterActionType::None ||
        (!greater && available != selectedContextualAction_))
      continue;
    selectedContextualAction_ = available;
    selected_->PerformAction({available, control->TouchTime()});
  }
}

// --- Each frame

void Game::TickCharacters(float seconds) {
  if (selected_) SteerSelected();
  const Rect lively = Grown(camera_.GetFrustum(), kNearby);
  world_->characters.VisitLoaded([&](JCharacterController& character) {
    const size_t id = static_cast<size_t>(character.Id());
    // Those beyond the margin stand still altogether, except the selected one, which must go on
    // obeying its controls.
    if (!lively.Overlaps(character.Bounds()) && &character != selected_) return;
    // The stroll comes before the character's own tick, so what it decides takes effect in the
    // same frame. One who is led or dragged gets no stroll, as the two would pull against each
    // other.
    if (&character != selected_ && &character != dragged_) strolls_[id].Tick(character, seconds);
    character.Tick(seconds);
    if (!character.IsHidden()) Here().objects.Collect(character.Bounds());
    // The chance is scaled by the frame's length, which gives 2.5 bubbles a second on average at
    // any usual frame rate. At 60 frames a second it is about 0.04 per frame.
    if (character.IsInWater() && Random::Value() < seconds * kBubbles) {
      particles_.Bubble(character.Position() + Vector2(0, 1.2f));
      if (&character == selected_ || &character == dragged_) PlaySound(kBubble, Random::Range(0.8f, 1.3f));
    }
    Vector2 seen = WorldAt(last_);
    // With nothing held, each looks at the next by id, the last one at the first. If that one
    // isn't loaded, the gaze goes one unit ahead, in the direction the character faces.
    if (hold_ == Hold::kNothing) {
      const JCharacterController* other = world_->characters.GetCharacterController(
          static_cast<int>((id + 1) % JCharacterManager::CHARACTER_COUNT));
      seen = other ? other->Position() + Vector2(0, 1)
                   : character.Position() + Vector2(static_cast<float>(character.Facing()), 1);
    }
    characterViews_[id].Tick(character, seconds, seen, music_.DanceTime());
    // Comes after the view's tick, because HearSteps asks that view whether a step was taken.
    if (character.IsGrounded()) HearSteps(character);
  });
  world_->orders.Process(seconds, [this](const SpawnOrder& order) { return ReturnThing(order); });
}

void Game::HearSteps(const JCharacterController& who) {
  static constexpr double kBetweenBeltSounds = 0.28;
  const bool isLed = &who == selected_ || &who == dragged_;
  // Half a unit under the feet lies the cell that is stood on: feet at height 3.0 give 2.5, which
  // is row 2.
  const Cell below = CellOf(who.Position() - Vector2(0, 0.5f));
  const Jelly ground = Here().jellies.JellyAt(below);
  const JellyBehaviour behaviour = ground.GetFirstBehaviour();
  const bool isBelt = behaviour == JellyBehaviour::ConveyorUL || behaviour == JellyBehaviour::ConveyorDR;
  // Sounds at most once in 0.28 seconds. It is asked before the step test, so a belt is heard even
  // when the character on it doesn't walk.
  if (isLed && isBelt && Time::Now() - lastBelt_ > kBetweenBeltSounds) {
    lastBelt_ = Time::Now();
    PlaySound(kBelt);
  }
  if (!characterViews_[static_cast<size_t>(who.Id())].TakesStep()) return;
  // Everybody's steps shake the jelly, but just those of the selected or dragged one are heard.
  view_.wobble.Pull(below, {0, -0.8f});
  if (!isLed) return;
  PlaySound(kStep, kVoices[who.Id()]);
  if (ground.CompoundType[0] == JellyType::Grass) PlaySound(kGrass);
}

// Only where nothing else has been put meanwhile.
OrderManager::Result Game::ReturnThing(const SpawnOrder& order) {
  // Working leaves the order open, to be tried again in a later frame, until its realm is the
  // current one and nobody is in the cell.
  if (order.realm != Here().Id || world_->characters.IsAnybodyIn(RectOf(order.position)))
    return OrderManager::Result::Working;
  // A cell that has been filled meanwhile ends the order with nothing put back, so newer things
  // aren't overwritten.
  if (Here().jellies.JellyAt(order.position) || Here().objects.ObjectAt(MiddleOf(order.position)))
    return OrderManager::Result::Done;
  if (const JObjectBlueprint* blueprint = BlueprintForType(order.objectType))
    PlaceObject(std::make_unique<JellyObject>(*blueprint, order.position));
  else if (order.jelly)
    Here().jellies.DropJelly(Jelly(order.jelly.CompoundType), order.position);
  PlaySound(kPlace, 1.3f);
  return OrderManager::Result::Done;
}

void Game::OnCharacter(const JCharacterController& who, CharacterEvent event) {
  // What happens out of view is dropped whole. That covers more than sound and sparkle: the bounce
  // trigger and the eyes in SeeCharacter depend on it too.
  if (!camera_.GetFrustum().Overlaps(who.Bounds())) return;
  HearCharacter(who, event);
  SeeCharacter(who, event);
}

void Game::HearCharacter(const JCharacterController& who, CharacterEvent event) const {
  const float voice = kVoices[who.Id()];
  // There is no default on purpose of the switch's form: an event added to the enum would pass
  // silently here unless it gets its own case.
  switch (event) {
    case CharacterEvent::Jump:
      return PlaySound(kJump, voice);
    case CharacterEvent::Land:
      return PlaySound(kLand, voice);
    case CharacterEvent::Surprise:
      return PlaySound(kSurprise, voice);
    case CharacterEvent::Punch:
      return PlaySound(kPunch, voice);
    case CharacterEvent::Dance:
      return PlaySound(kGreet, voice * 1.2f);
    case CharacterEvent::Bounce:
      return PlaySound(kBounce);
    case CharacterEvent::SuperBounce:
      return PlaySound(kSuperBounce);
    case CharacterEvent::Stuck:
    case CharacterEvent::Released:
      return PlaySound(kStick);
    case CharacterEvent::Climb:
      return PlaySound(kStick, 1.4f);
    case CharacterEvent::SwimStroke:
      return PlaySound(kSplash, 1.4f);
    case CharacterEvent::EnterWater:
    case CharacterEvent::LeaveWater:
      return PlaySound(kSplash);
    case CharacterEvent::TransportBounce:
      return PlaySound(kPipeBump);
    case CharacterEvent::Transport:
      return PlaySound(kPipe);
    case CharacterEvent::TransportEnd:
      return PlaySound(kPipe, 1.4f);
  }
}

void Game::SeeCharacter(const JCharacterController& who, CharacterEvent event) {
  static constexpr Color kDust{1, 1, 0.95f, 0.7f};
  CharacterView& view = characterViews_[static_cast<size_t>(who.Id())];
  const Vector2 feet = who.Position(), middle = feet + Vector2(0, 0.8f);
  const Cell below = CellOf(feet - Vector2(0, 0.5f));
  switch (event) {
    case CharacterEvent::Jump:
      return particles_.Puffs(feet, kDust, 3, 1.5f);
    case CharacterEvent::SwimStroke:
      for (int i = 0; i < 4; ++i) particles_.Bubble(middle);
      return;
    case CharacterEvent::Land:
      view.Squash(5);
      view_.wobble.Pull(below, {0, -3});
      // Eyes need a jelly to belong to; a landing on an object or on the rim of a cell may have
      // none below.
      if (Here().jellies.JellyAt(below)) eyes_.FollowCharacter(below, who.Id());
      return particles_.Puffs(feet, kDust, 4, 2);
    case CharacterEvent::Bounce:
    case CharacterEvent::SuperBounce:
      view.Squash(7);
      view_.wobble.Pull(below, {0, -6});
      Here().objects.BounceTrigger(below);
      particles_.Ring(feet, {1, 1, 1, 1}, event == CharacterEvent::Bounce ? 0.9f : 1.5f);
      return particles_.Splash(feet, JellyPainter::ColorOf(JellyType::Bouncy), 7, 4);
    case CharacterEvent::Stuck:
    case CharacterEvent::Released:
      return particles_.Splash(feet, JellyPainter::ColorOf(JellyType::Sticky), 4, 2);
    case CharacterEvent::EnterWater:
    case CharacterEvent::LeaveWater:
      // Entering splashes at the body's middle, 0.8 above the feet, leaving at the feet.
      return particles_.Splash(event == CharacterEvent::EnterWater ? middle : feet,
                               JellyPainter::ColorOf(JellyType::Water), 14, 5);
    case CharacterEvent::Transport:
    case CharacterEvent::TransportEnd:
      // The position jumps in a transport, so the camera starts its follow animation, but only if
      // it follows this very character.
      if (camera_.Follows(who)) camera_.StartFollowAnimation();
      particles_.Ring(middle, {1, 0.9f, 0.75f, 1}, 1.1f);
      return particles_.Splash(middle, JellyPainter::ColorOf(JellyType::Transport), 10, 4);
    default:
      return;
  }
}

}  // namespace Jiggum
