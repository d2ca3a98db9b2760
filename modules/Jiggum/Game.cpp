/*
 * Runs the jelly world: it turns touches into changes of the world and moves and paints everything
 * once a frame. OnFingerDown decides what a touch is for and keeps that in hold_, OnFingerHeld
 * acts on it, and OnFingerUp clears it and drops, selects or taps. OnStart has to come first,
 * because it creates the stores, layers and callbacks that the rest uses. While the list of worlds
 * is shown world_ is null, so touches are ignored and a frame only moves the music on.
 */
#include "modules/Jiggum/Game.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "framework/vornaletapp/project/BackButtonController.h"

using namespace engine;

namespace Jiggum {

// On a screen 1440 high a finger may stray 50 pixels and still tap, on one 720 high 25.
static constexpr float kTapPixels = 25.0f / 720,
                       kDoubleTapPixels = 40.0f / 720;  // shares of the screen's height
static constexpr float kAroundCharacter = 0.25f;        // small fingers don't aim well
static constexpr float kScrollBall = 3;                 // so much farther than the finger
static constexpr float kMakeWay = 340;                  // for the inventory, on the canvas
static constexpr double kLongPress = 1, kDoubleTap = 0.52, kSaveInterval = 5;

void Choice::Fields(FieldVisitor& f) { f("type", type), f("mark", mark); }
void LaterControl::Fields(FieldVisitor& f) { f("control", control), f("from", from); }

Game::~Game() = default;

void Game::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_JellyTemplate", m_JellyTemplate), f("m_Sky", m_Sky), f("m_PenMark", m_PenMark);
  f("m_EraserMark", m_EraserMark), f("m_Choices", m_Choices), f("m_LaterControls", m_LaterControls);
  f("m_HiddenInPhotos", m_HiddenInPhotos), f("m_PenFace", m_PenFace);
  f("m_Toolbar", m_Toolbar), f("m_Home", m_Home), f("m_Close", m_Close), f("m_Outside", m_Outside);
  f("m_Corner", m_Corner), f("m_Music", m_Music), f("m_FadingMusic", m_FadingMusic);
  f("m_DanceMusic", m_DanceMusic), f("m_OutsideMusic", m_OutsideMusic), f("m_InsideMusic", m_InsideMusic);
  f("m_Hud", m_Hud), f("m_WorldGrid", m_WorldGrid), f("m_ScrollBall", m_ScrollBall);
  f("m_PhotoBooth", m_PhotoBooth);
  f("m_Title", m_Title), f("m_PlayButton", m_PlayButton), f("m_Gift", m_Gift);
  f("m_TutorialWorld", m_TutorialWorld), f("m_PremadeWorlds", m_PremadeWorlds);
  f("m_GiftWorld", m_GiftWorld);
  f("m_Controls", m_Controls), f("m_ControlPopups", m_ControlPopups), f("m_CharacterBar", m_CharacterBar);
  f.Operation("ChooseJelly", this, &Game::ChooseJelly);
  f.Operation("TogglePen", this, &Game::TogglePen);
  f.Operation("ToggleEraser", this, &Game::ToggleEraser);
  f.Operation("ToggleInventory", this, &Game::ToggleInventory);
  f.Operation("GoOutside", this, &Game::GoOutside);
  f.Operation("LeaveGame", this, &Game::LeaveGame);
  f.Operation("ShowTitle", this, &Game::ShowTitle);
  f.Operation("OpenGift", this, &Game::OpenGift);
  f.Operation("ToggleZoom", this, &Game::ToggleZoom);
  f.Operation("ToggleCharacterBar", this, &Game::ToggleCharacterBar);
  f.Operation("ChooseCharacter", this, &Game::ChooseCharacter);
  f.Operation("CloseMode", this, &Game::CloseMode);
}

void Game::OnStart() {
  worlds_ = WorldList(Application::Where().data + "/Jiggum/worlds");
  visits_ = std::make_unique<ApplicationData>(Application::Where().data +
                                              "/Jiggum/application/jiggum_application.data");
  found_ = std::make_unique<InventoryManager>(Application::Where().data +
                                              "/Jiggum/application/jiggum_inventory.data");
  inventory_.Fill(*found_);
  m_WorldGrid->OnChosen = {this, &Game::OnWorldChosen};
  m_WorldGrid->OnRemove = {this, &Game::OnWorldRemoved};
  view_.Begin(m_JellyTemplate, Owner());
  behind_ = view_.NewLayer("Behind", 2);
  things_ = view_.NewLayer("Things", -0.4f);
  people_ = view_.NewLayer("People", -0.5f);
  front_ = view_.NewLayer("Front", -1);
  strip_ = view_.NewLayer("Strip", -2);
  music_.Setup(m_Music, m_FadingMusic, m_DanceMusic);
  tutorial_.OnState = {this, &Game::OnTutorial};
  VornaletApp::BackButtonController::LeaveKeyToModule(true);
  if (worlds_.ListWorlds().empty())
    EnterNewWorld();
  else
    ShowWorlds();
}

void Game::OnFrame() {
  PaintedToy::OnFrame();
  if (Input::KeyWentDown(Key::kEscape)) OnBackKey();
  const float seconds = Time::DeltaTime();
  // Everything below uses world_ or Here(), which need an open world.
  if (!world_) return music_.Tick(seconds, m_OutsideMusic.normal);
  world_->PlayTime += seconds;
  held_.Tick(seconds);
  TickTools(seconds);
  Here().magic.Tick(Time::Now());
  Here().crumbles.Tick(seconds);
  Here().objects.Tick(seconds, world_->PlayTime, camera_.GetFrustum());
  TickCharacters(seconds);
  Here().objects.LateTick();
  TickSwitch(seconds);
  m_PhotoBooth->Tick(seconds, hold_ == Hold::kView);
  TickTutorial(seconds);
  foundItem_.Tick(seconds);
  TickMusic(seconds);
  // Taken before the ball and LateTick move the camera, so that the ball rolls by the whole way
  // the view went in this frame, whatever moved it.
  const Vector2 before = camera_.Position();
  if (m_ScrollBall->IsInUse()) {
    tutorial_.SetInteractedWithScroll();
    camera_.SetFollowedObject(nullptr);
    // The height of the view over that of the screen turns pixels into world units: a movement of
    // 10 with a view 12 high on 720 pixels pans by 10 * 3 * 12 / 720 = 0.5.
    camera_.PanByAmount(m_ScrollBall->Movement() * (kScrollBall * camera_.GetFrustum().height /
                                                    static_cast<float>(Screen::Height())),
                        seconds);
  }
  camera_.LateTick(seconds, hold_ == Hold::kView || m_ScrollBall->IsInUse());
  m_ScrollBall->RollWith(camera_.Position() - before);
  MoveSky();
  view_.Tick(seconds);
  particles_.Tick(seconds);
  JellyEyes::Sight sight{camera_.GetFrustum(), WorldAt(last_), hold_ != Hold::kNothing, {}};
  world_->characters.VisitLoaded([&](const JCharacterController& who) {
    if (!who.IsHidden() && sight.view.Contains(who.Position()))
      sight.characters[static_cast<size_t>(who.Id())] = who.Position() + Vector2(0, 1);
  });
  // The eyes get a view without its first sixth: with a height of 12, y rises by 2 and 10 remain,
  // so the far edge stays put. The characters above were still tested against the full view.
  const float toolbar = sight.view.height / 6;
  sight.view.y += toolbar;
  sight.view.height -= toolbar;
  eyes_.Tick(seconds, sight, Here().jellies);
  inventory_.Tick(seconds, camera_.GetFrustum());
  m_Corner->SetAnchoredPosition({-kMakeWay * inventory_.Shown(), 0});
  view_.PaintJellies(Here(), camera_.GetFrustum());
  PaintObjects();
  PaintFront();
  // A lifted jelly is already gone from the world's jellies, so the regular save waits until no
  // finger is doing anything.
  if (Time::Now() - lastSave_ > kSaveInterval && hold_ == Hold::kNothing) Save();
}

// --- Tools

void Game::SetMode(Mode mode) {
  mode_ = mode;
  if (m_PenMark) m_PenMark->SetActive(mode == Mode::Draw);
  if (m_EraserMark) m_EraserMark->SetActive(mode == Mode::Delete);
  PlaySound(kTool);
}

void Game::ChooseType(CompoundType type) {
  type_ = type;
  inventory_.Select(Item(type));
  m_PenFace->SetColor(JellyPainter::ColorOf(type[0]).WithAlpha(1));
  // A mixture equals none of the single types, so then all marks go off.
  for (const Choice& choice : m_Choices)
    if (choice.mark) choice.mark->SetActive(CompoundType(choice.type) == type);
}

void Game::ChooseJelly(const std::string& type) {
  // An unknown name leaves the type as it was, though the eraser below is still put away.
  for (const EnumName& name : EnumNames(JellyType::None))
    if (name.name == type) ChooseType(CompoundType(static_cast<JellyType>(name.value)));
  // SetMode plays the tool sound itself, so each way makes it once.
  if (mode_ == Mode::Delete)
    SetMode(Mode::Draw);
  else
    PlaySound(kTool);
}

// --- Fingers

void Game::OnFingerDown(const Finger& finger) {
  // The checks go from what lies on top to what lies beneath: inventory, door signs, characters,
  // platforms, objects and at last the cell. The first that matches takes the touch, so their
  // order decides who wins where they overlap.
  if (!world_) return;
  start_ = last_ = finger.screen;
  startTime_ = Time::Now();
  hasMoved_ = canPush_ = false;
  // A touch that stops a gliding view is remembered here, so that lifting it doesn't also count as
  // a tap.
  caughtView_ = camera_.StopPan();
  pressed_ = CellAt(finger.screen);
  hold_ = Hold::kNothing;
  // On the way to the other side hold_ stays kNothing, which makes the rest of this touch do
  // nothing.
  if (switchTime_ >= 0) return;
  if (!m_CharacterBar.empty() && m_CharacterBar[0]->IsShowing()) ToggleCharacterBar();
  if (mode_ == Mode::Photo) {
    hold_ = Hold::kView;
    caughtView_ = true;
    return;
  }
  if (inventory_.Contains(finger.at)) {
    hold_ = Hold::kInventory;
    if (inventory_.Press(finger.at)) PlaySound(kTool, 1.3f);
    return;
  }
  if (JellyObject* door = DoorSignAt(finger.at)) return SwitchRealm(door);
  dragged_ = world_->characters.CharacterAt(finger.at, kAroundCharacter);
  if (dragged_) {
    tutorial_.SetInteractedWithCharacter();
    hold_ = Hold::kCharacter;
    // Keeps the character from jumping to the finger: caught at (5, 3) with its centre at (4, 2)
    // the offset is (1, 1), and a finger at (8, 3) then drags it to (7, 2).
    dragOffset_ = finger.at - dragged_->Bounds().Center();
    return;
  }
  caughtView_ |= mode_ == Mode::CharacterControl;  // that was all that this touch is for
  LeaveCharacterMode();
  camera_.SetFollowedObject(nullptr);
  // The eraser skips platforms and objects, so its touch reaches the tool branch below even on top
  // of them.
  if (mode_ != Mode::Delete) {
    touched_ = Here().objects.PlatformAt(finger.at);
    hold_ = Hold::kPlatform;
    if (touched_) return;
    touched_ = Here().objects.ObjectAt(finger.at);
    hold_ = Hold::kObject;
    if (touched_) return;
  }
  if (mode_ == Mode::Normal) {
    hold_ = Here().jellies.JellyAt(pressed_) ? Hold::kJelly : Hold::kView;
  } else {
    hold_ = Hold::kTool;
    tutorial_.SetInteractedWithJelly();
    tool_.Press(MiddleOf(pressed_));
    Press(pressed_);
  }
}

void Game::OnFingerHeld(const Finger& finger) {
  if (hold_ == Hold::kNothing) return;
  const float tap = kTapPixels * static_cast<float>(Screen::Height());
  // Once set it stays set for this touch: a finger that wanders off and comes back is no tap any
  // more.
  hasMoved_ |= (finger.screen - start_).Length() > tap;
  if (hold_ == Hold::kInventory) {
    PullFromInventory(finger.at);
  } else if (hold_ == Hold::kObject) {
    CarryObject(finger.at);
  } else if (hold_ == Hold::kCharacter && hasMoved_) {
    camera_.SetFollowedObject(dragged_);
    dragged_->Drag(finger.at - dragOffset_, startTime_, dragged_->Position().y < camera_.Position().y);
  } else if (hold_ == Hold::kTool) {
    Walk(CellAt(finger.screen));
    PickColor();
  } else if (hold_ == Hold::kView && hasMoved_) {
    // last_ still holds the finger's previous place, so the view moves against the finger and the
    // ground stays under it.
    camera_.PanByAmount(WorldAt(last_) - finger.at, Time::DeltaTime());
  } else if (hold_ == Hold::kJelly) {
    // Lift may refuse, and then held_ stays empty and the next call tries again.
    if (!held_ && (hasMoved_ || Time::Now() - startTime_ > kLongPress)) Lift();
    held_.Follow(finger.at);
    if (held_) PushView(finger.at);
  }
  last_ = finger.screen;
}

void Game::OnFingerUp(const Finger& finger, bool cancelled) {
  last_ = finger.screen;
  // Cleared before any of the returns below, so that no way out leaves a finished touch active.
  // last_ is set first because the drops read it.
  Hold held = std::exchange(hold_, Hold::kNothing);
  if (JCharacterController* character = std::exchange(dragged_, nullptr)) {
    character->EndDrag();
    strolls_[static_cast<size_t>(character->Id())].Settle(*character);
    if (!hasMoved_ && !cancelled) SelectCharacter(*character);
    return;
  }
  if (held == Hold::kInventory) return ChooseItem(inventory_.Release());
  // A cancelled touch drops its jelly too, since Lift has already taken it out of the world.
  if (held_) return DropHeld();
  if (carried_) return DropObject(finger.at);
  if (JellyObject* object = std::exchange(touched_, nullptr))
    return TapThing(*object, held == Hold::kPlatform, cancelled);
  // What is left is a touch on the view or on a jelly that wasn't lifted. It taps the cell where
  // it began, if it was shorter than a second.
  if (held == Hold::kTool || held == Hold::kNothing || hasMoved_ || cancelled) return;
  if (!caughtView_ && Time::Now() - startTime_ < kLongPress) Tap(CellAt(start_));
}

bool Game::IsSecondTap() {
  const bool again = Time::Now() - lastTapTime_ < kDoubleTap &&
                     (start_ - lastTap_).Length() < kDoubleTapPixels * static_cast<float>(Screen::Height());
  lastTapTime_ = Time::Now();
  lastTap_ = start_;
  return again;
}

void Game::TapThing(JellyObject& object, bool platform, bool cancelled) {
  if (cancelled) return;
  if (!platform) return TapObject(object, IsSecondTap());
  PlaySound(kPlace, 0.8f);
  // Pulled, its way ends there from now on; a tap only stops it for a moment.
  if (hasMoved_)
    object.Platform.UpdateNewExtremePoint(CellOf(WorldAt(last_)) - object.GridPosition, world_->PlayTime);
  else
    object.Platform.Delay(world_->PlayTime);
  Here().objects.MarkChanged(object);
}

// The first tap wakes a jelly, a second one takes it away. On free ground a tap puts one.
void Game::Tap(Cell cell) {
  Jelly jelly = Here().jellies.JellyAt(cell);
  if (!jelly) {
    if (IsOccupied(cell)) return PlaySound(kSurprise);
    // A chosen item that has a blueprint goes before the chosen jelly type.
    if (const JObjectBlueprint* blueprint = BlueprintForType(inventory_.Selected().object))
      return PlaceObject(std::make_unique<JellyObject>(*blueprint, cell));
    Here().jellies.DropJelly(Jelly(type_), cell);
    return PlaySound(kPlace);
  }
  // Only taps on a jelly get here. The tap that put it wasn't recorded, so it doesn't count as the
  // first of two.
  if (IsSecondTap()) {
    if (CanRemove(cell)) Here().jellies.RemoveJelly(cell);
    return;
  }
  PlaySound(kWakeUp);
  eyes_.Wake(cell);
  view_.wobble.Push(cell, 6);
  ChooseType(jelly.CompoundType);
  if (jelly.IsMagic()) Here().magic.StartMagic(cell);
}

// --- A jelly in the hand

void Game::Lift() {
  // The type is copied before the jelly is removed, as the cell can't tell it afterwards. An empty
  // cell, or one that CanRemove refuses, changes nothing.
  const CompoundType type = Here().jellies.JellyAt(pressed_).CompoundType;
  if (!CanRemove(pressed_) || !Jelly(type)) return;
  held_.Take(type, MiddleOf(pressed_));
  Find(Item(type), MiddleOf(pressed_));
  Here().jellies.RemoveJelly(pressed_, JellyChange::PickedUp);
  ChooseType(type);
  PlaySound(kGrab);
}

void Game::DropHeld() {
  const Cell cell = CellAt(last_);
  // The jelly is lost in this case: it leaves the hand but is never put into the world.
  if (IsOccupied(cell)) {  // it bursts on them
    particles_.Splash(MiddleOf(cell), JellyPainter::ColorOf(held_.Drop().CompoundType[0]), 12, 5);
    return PlaySound(kDelete);
  }
  JellyManager::DropResult result = Here().jellies.DropJelly(held_.Drop(), cell);
  // A mix can yield a thing instead of a jelly. Otherwise the cell is read again after the drop,
  // because what lies there may now be a mixture and not what was held.
  if (const JObjectBlueprint* blueprint = BlueprintForType(result.found.object))
    PlaceObject(std::make_unique<JellyObject>(*blueprint, cell));
  else
    Find(Item(Here().jellies.JellyAt(cell).CompoundType), MiddleOf(cell));
  Find(result.found, MiddleOf(cell));
  // The pen takes over the new mixture, but not when the mix became a thing.
  if (result.didMerge && !BlueprintForType(result.found.object))
    ChooseType(Here().jellies.JellyAt(cell).CompoundType);
  view_.wobble.Push(cell, 7);
  // A drop that both merges and connects is heard as a merge.
  PlaySound(result.didMerge ? kMerge : result.didConnect ? kConnect : kPlace);
}

}  // namespace Jiggum
