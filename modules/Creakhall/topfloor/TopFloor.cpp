/*
 * Runs the attic itself: which puzzles are solved, the window behind the table, the sky and the
 * shared particles. The window is driven by wishes. Other code sets a type, and the next Tick
 * notices the change, starts the fades, mixes the shapes by weight and rebuilds the meshes of wall
 * and frame. Opening and closing for the meal run beside this on clocks of their own that stretch
 * the owner. The parts reach each other through TopFloor::Here(), so the room's references must be
 * filled in before the window is set up.
 */
#include "modules/Creakhall/topfloor/TopFloor.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"
#include "modules/Creakhall/touch/STTouchPriority.h"

using namespace engine;

namespace Creakhall {

void TopFloor::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("tableTransform", tableTransform), f("sceneTransform", sceneTransform), f("plateManager", plateManager);
  f("fruitManager", fruitManager), f("orbitManager", orbitManager);
  f("fruitPotObjectManager", fruitPotObjectManager);
  f("backgroundColor", backgroundColor), f("window", window), f("enterRoomRitual", enterRoomRitual);
  f("magicObjectSelector", magicObjectSelector);
  f("endOfSequenceManager", endOfSequenceManager), f("fruitPot", fruitPot), f("teaMachine", teaMachine);
  f("cube", cube), f("cubeFoodManager", cubeFoodManager), f("glassManager", glassManager);
  f("travellersManager", travellersManager), f("particlesHub", particlesHub);
  f("musicSequencer", musicSequencer), f("uiButton", uiButton);
}

void TopFloor::Setup() {
  Room::Setup();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloor::OnTouch}, STTouchPriority::MAX);
}

// Lets a press on uiButton push the selected puzzle one step on. FilterTouch gives null when no
// touch is a press, and a missing or inactive button ends it too, so the tests must keep this
// order. Raycast wants a distance to fill, but nothing reads it.
void TopFloor::OnTouch(const Toolkit::TouchList& touches) {
  const Toolkit::STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press);
  float distance;
  if (!touch || !uiButton || !uiButton->Owner().IsActive() ||
      !uiButton->GetBounds().Raycast(touch->ToRay(), distance))
    return;
  // With no puzzle selected the reference is empty and the press does nothing.
  if (Ref<TopFloorMagicObject> puzzle = magicObjectSelector->GetSelectedObject()) puzzle->NextSequence();
}

// --- What is solved

static TopFloorSaveData::MagicObjectInfo* InfoOf(MagicObjectType type) {
  return ApplicationDataManager::Instance().GetRoomSaveData<TopFloorSaveData>().GetInfo(type);
}

// A type without an entry in the save data counts as not completed.
bool TopFloorSaveDataController::IsObjectCompleted(MagicObjectType type) {
  const TopFloorSaveData::MagicObjectInfo* info = InfoOf(type);
  return info && info->isFinished;
}

// The exchange returns the old value, so the game is saved when a puzzle is solved for the first
// time and not when it is solved again. The null test stands before it because the exchange writes
// through info.
void TopFloorSaveDataController::SetObjectCompleted(MagicObjectType type) {
  TopFloorSaveData::MagicObjectInfo* info = InfoOf(type);
  if (info && !std::exchange(info->isFinished, true)) Game::Instance()->SaveData();
}

// --- The window

// Half its size, how round it is (2: an ellipse), and how high its middle is.
struct WindowShape {
  // Measured from the middle to the edge: 1.9 makes a window 3.8 wide.
  Vector2 half;
  // The more corners, the nearer to a rectangle. No row of kShapes gives a height, so they all
  // take 3.6 from here.
  float corners = 5, height = 3.6f;
};
// Looked up by the number of the WindowType, so the rows must keep the order of that enum. None
// and Closed, rows 0 and 4, have no size at all.
static constexpr WindowShape kShapes[TopFloorWindow::kTypes] = {
    {{0, 0}}, {{1.9f, 1.9f}}, {{6, 3.2f}, 2.4f}, {{2.4f, 1.5f}, 2.2f},
    {{0, 0}}, {{3, 2.7f}},    {{14, 4}, 4},      {{4.4f, 3.1f}, 3}};

void TopFloorWindow::Fields(FieldVisitor& f) {
  f("wall", wall), f("frame", frame), f("haloRenderer", haloRenderer), f("fadeInCurve", fadeInCurve);
  f("fadeOutCurve", fadeOutCurve);
  f("openWindowScaleCurve", openWindowScaleCurve), f("closeWindowScaleCurve", closeWindowScaleCurve);
  f("windowType", windowType);
  f("windowOpenFromCloseDelay", windowOpenFromCloseDelay);
}

// Remembers the scale and the height of the selector as they are now, since Stretch and ShowHalo
// measure from them. Then it brings up the first shape without a visible fade.
void TopFloorWindow::Setup() {
  initScale_ = Owner().LocalScale();
  haloTop_ = TopFloor::Here().magicObjectSelector->graphicsPivot->Position().y;
  StartShape();
  // 42 lies far past the end of the default curve of 1.2, so the Tick below writes the last weight
  // and sets the clock to idle.
  fadeInTime_ = 42;  // it is as it should be
  Tick();
}

// Nothing fades yet: the next Tick sees the new windowType, and the delay holds the fades back.
// The close type is put aside until CloseWindow. The delay and its sound run even if the window
// already has the wished shape.
void TopFloorWindow::SetOpenCloseWindowType(WindowType openWindow, WindowType closeWindow) {
  windowType = openWindow;
  closeWindowType_ = closeWindow;
  fadeInDelay_ = windowOpenFromCloseDelay;
}

// Two things run at once: a fade to the widest shape and a stretch upward. When the stretch is
// over, Tick switches the walls off.
void TopFloorWindow::OpenWindow() {
  windowType = WindowType::SquareLargeLong;
  openTime_ = 0;
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::room_windowOpenAtStartOfEndingSequenceEffect));
}

// The walls are switched on again before they shrink. By default the closing curve starts at 2.5,
// where the opening curve ends, so the scale does not jump.
void TopFloorWindow::CloseWindow() {
  windowType = closeWindowType_;
  closeTime_ = 0;
  TopFloor::Here().sceneTransform->SetActive(true);
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::room_windowCloseEffect));
}

// The old shape fades out while the new one fades in. None has no shape, so it starts no clock on
// either side.
void TopFloorWindow::StartShape() {
  prevWindow_ = std::exchange(currentWindow_, windowType);
  if (prevWindow_ != WindowType::None) fadeOutTime_ = 0;
  if (currentWindow_ != WindowType::None) fadeInTime_ = 0;
}

// The wish is looked at first, so a new type starts its fades in the same frame. Drawing comes
// after both fades, so the mesh is built once with the weights of this frame.
void TopFloorWindow::Tick() {
  if (currentWindow_ != windowType) StartShape();
  float seconds = Time::DeltaTime();
  // While the delay lasts the fades get 0 seconds and stand still. In the frame in which it falls
  // below 0 the sound plays and they move on.
  if (fadeInDelay_ >= 0) {
    fadeInDelay_ -= seconds;
    if (fadeInDelay_ < 0)
      AudioManager::PlayEffect(Sound(&TopFloorAudioHub::room_windowOpenWhenSelectingObjectEffect));
    else
      seconds = 0;
  }
  Fade(fadeInTime_, fadeInCurve, currentWindow_, seconds);
  Fade(fadeOutTime_, fadeOutCurve, prevWindow_, seconds);
  if (Stretch(openTime_, openWindowScaleCurve)) TopFloor::Here().sceneTransform->SetActive(false);
  Stretch(closeTime_, closeWindowScaleCurve);
  if (std::exchange(redraw_, false)) DrawShape();
  ShowHalo();
}

// Moves one clock and writes the weight of its type. The end is tested after the write, so the
// last value of the curve is kept: with a curve of 1.2, a step from 1.19 to 1.21 still sets the
// weight and then goes idle.
void TopFloorWindow::Fade(float& clock, const Curve& curve, WindowType type, float seconds) {
  if (clock < 0) return;
  clock += seconds;
  if (type != WindowType::None) {
    weights_[static_cast<int>(type)] = curve(clock);
    redraw_ = true;
  }
  if (clock > curve.Duration()) clock = kIdle;
}

// Adds the curve to the height alone. With a starting scale of 1 and a curve value of 2.5, y
// becomes 3.5. It returns true in the one frame in which the clock passes the end, which lets Tick
// hide the walls once.
bool TopFloorWindow::Stretch(float& clock, const Curve& curve) {
  if (clock < 0) return false;
  clock += Time::DeltaTime();
  Owner().SetLocalScale({initScale_.x, initScale_.y + curve(clock), initScale_.z});
  if (clock <= curve.Duration()) return false;
  clock = kIdle;
  return true;
}

// Rings of points around the window, each joined to the one before it.
struct Rings {
  static constexpr int kPoints = 64;
  // Half the wall, like WindowShape::half. The uv below run from 0 at -26 to 1 at 26 across, and
  // likewise with 16 upward.
  static constexpr Vector2 kWall{26, 16};
  Mesh& mesh;

  // Empties the mesh here and reports the change in the destructor, so a Rings must go out of
  // scope before its mesh is complete.
  explicit Rings(Ref<MeshRenderer>& renderer) : mesh(renderer->OwnMesh()) { mesh.Clear(); }
  ~Rings() {
    mesh.RecalculateBounds();
    mesh.Changed();
  }

  // As wide as the window, and a bit more.
  void Around(const WindowShape& shape, float more, Color32 color) {
    // A power of the cosine or sine that keeps its sign. With corners 2 the exponent is 1 and the
    // ring is an ellipse. With 5 it is 0.4, and at 45 degrees 0.71 becomes 0.87, which pushes the
    // point out towards the corner.
    auto round = [&shape](float side) {
      return std::copysign(std::pow(std::abs(side), 2 / shape.corners), side);
    };
    Add(color, [&](float x, float y) {
      return Vector2(round(x) * (shape.half.x + more), shape.height + round(y) * (shape.half.y + more));
    });
  }
  void WallEdge(Color32 color) {
    Add(color, [](float x, float y) {
      // Lengthens the direction until it meets the rectangle. At 45 degrees x and y are both 0.71,
      // far is 1.41, and the point lands on the corner (26, 16).
      const float far = 1 / std::max(std::abs(x), std::abs(y));
      return Vector2(x * far * kWall.x, y * far * kWall.y);
    });
  }

 private:
  void Add(Color32 color, const auto& place) {
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    // Runs to kPoints inclusive, so a ring has 65 points and the last lies on the first. That
    // closes the ring.
    for (int i = 0; i <= kPoints; ++i) {
      const float angle = 2 * kPi * static_cast<float>(i) / kPoints;
      const Vector2 at = place(std::cos(angle), std::sin(angle));
      mesh.positions.push_back(at);
      mesh.uv.push_back({at.x / kWall.x / 2 + 0.5f, at.y / kWall.y / 2 + 0.5f});
      mesh.colors.push_back(color);
    }
    if (first == 0) return;
    // Two triangles for each of the 64 gaps. For the second ring first is 65, so it begins with 0,
    // 65, 1 and 1, 65, 66. The first ring has nothing to join and returned above.
    for (uint32_t outer = first, inner = first - kPoints - 1; inner + 1 < first; ++outer, ++inner)
      mesh.triangles[0].insert(mesh.triangles[0].end(),
                               {inner, outer, inner + 1, inner + 1, outer, outer + 1});
  }
};

// While it changes it is a bit of each.
static WindowShape Mixed(std::span<const float> weights) {
  // Corners and height start at 0 because they are summed; their defaults would be added to the
  // mix.
  WindowShape mix{{}, 0, 0};
  float all = 0;
  for (size_t i = 1; i < weights.size(); ++i) {
    // The size is not divided by the sum of weights, so a window that fades alone shrinks to
    // nothing. Corners and height are averaged. Small and Square at 0.5 each give a half size of
    // 2.7 by 2.1 and corners of 3.6.
    mix.half += kShapes[i].half * weights[i];
    mix.corners += kShapes[i].corners * weights[i];
    mix.height += kShapes[i].height * weights[i];
    all += weights[i];
  }
  // With hardly any weight the division would blow up, so corners and height fall back to their
  // defaults.
  if (all <= 0.01f) return {mix.half};
  return {mix.half, mix.corners / all, mix.height / all};
}

void TopFloorWindow::DrawShape() {
  static constexpr Color32 kPlaster{255, 255, 255, 255}, kDark{122, 76, 53, 255}, kLight{201, 143, 99, 255},
      kEdge{165, 110, 72, 255};
  const WindowShape shape = Mixed(weights_);
  // Both meshes are emptied here, so the early return below leaves no frame behind from an earlier
  // shape.
  Rings plaster(wall), wood(frame);
  plaster.Around(shape, 0, kPlaster);
  plaster.WallEdge(kPlaster);
  // The frame is 0.34 thick once the shorter half side reaches 1. Below that it gets thinner with
  // the window: 0.5 gives 0.17.
  const float thick = Clamp01(std::min(shape.half.x, shape.half.y)) * 0.34f;
  if (thick <= 0.01f) return;
  wood.Around(shape, -0.1f, kDark);
  wood.Around(shape, thick * 0.3f, kDark);
  // In the same place as the ring before it, so the band between them has no width and dark
  // changes to light in a sharp line.
  wood.Around(shape, thick * 0.3f, kLight);
  wood.Around(shape, thick, kEdge);
}

// Its light falls in as the selector comes down.
void TopFloorWindow::ShowHalo() {
  // The alpha goes from 0 with the selector at haloTop_ to 0.5 at the table; halfway it is 0.25.
  // haloTop_ has to lie above the table for this.
  const float table = TopFloor::Table().Position().y,
              now = TopFloor::Here().magicObjectSelector->graphicsPivot->Position().y;
  haloRenderer->SetColor(TopFloor::Here().backgroundColor->HaloColor().WithAlpha(
      0.5f * Clamp01(1 - (now - table) / (haloTop_ - table))));
}

// --- The sky

void TopFloorBackgroundColor::Fields(FieldVisitor& f) {
  f("background", background), f("nebulae", nebulae), f("stars", stars), f("colorSets", colorSets);
}

// Reads the colours anew at each call, so changing timeOfTheDay or currentColorSet is enough to
// move the sky. Colors() uses at(), which throws if the set is not in the list.
void TopFloorBackgroundColor::OnFrame() {
  const ColorSet& now = Colors();
  background->SetColor("_ColorTop", now.skyTop(timeOfTheDay));
  background->SetColor("_ColorBottom", now.skyBottom(timeOfTheDay));
  nebulae->SetMainColor(now.nebulae(timeOfTheDay));
  stars->SetMainColor(now.stars(timeOfTheDay));
}

// --- Particles

void TopFloorParticlesHub::FruitPotParticles::Fields(FieldVisitor& f) {
  f("rainParticles", rainParticles), f("planetTrailParticlesTemplate", planetTrailParticlesTemplate);
  f("cloudPuffParticles", cloudPuffParticles), f("flowerMagicParticles", flowerMagicParticles);
  f("energizeFlowerParticlesTemplate", energizeFlowerParticlesTemplate);
  f("growLevelSmallParticles", growLevelSmallParticles), f("growLevelBigParticles", growLevelBigParticles);
  f("eatingParticles", eatingParticles), f("selectorChangeshapeParticles", selectorChangeshapeParticles);
}

void TopFloorParticlesHub::CubeParticles::Fields(FieldVisitor& f) {
  f("confettiBurst", confettiBurst), f("cubeKnockBeatParticles", cubeKnockBeatParticles);
  f("cubeKnockParticles", cubeKnockParticles), f("eatingParticles", eatingParticles);
  f("selectorChangeshapeParticles", selectorChangeshapeParticles);
}

void TopFloorParticlesHub::TeaMachineParticles::Fields(FieldVisitor& f) {
  f("waterStreamParticles", waterStreamParticles), f("waterFillParticles", waterFillParticles);
  f("pumpingPressureParticles", pumpingPressureParticles), f("pumpingTopParticles", pumpingTopParticles);
  f("pumpingBottomParticles", pumpingBottomParticles);
  f("teaMachineLockedEyeIntoPlaceParticles", teaMachineLockedEyeIntoPlaceParticles);
  f("teaGlassParticlesTemplate", teaGlassParticlesTemplate);
  f("eatingParticles", eatingParticles), f("selectorChangeshapeParticles", selectorChangeshapeParticles);
}

// The three groups are visited under their own names, so each can have an eatingParticles of its
// own.
void TopFloorParticlesHub::Fields(FieldVisitor& f) {
  f("eatingParticlesTemplate", eatingParticlesTemplate);
  f("patternAppearParticlesTemplate", patternAppearParticlesTemplate);
  f("fruitPotParticles", fruitPotParticles), f("cubeParticles", cubeParticles);
  f("teaMachineParticles", teaMachineParticles);
}

// A type that is neither FruitPot nor TeaMachine gets the particles of the cube.
// GetEatingParticles below falls back to the fruit pot instead, so a new type needs a line in
// both.
const TopFloorParticlesHub::Particles& TopFloorParticlesHub::GetSelectorChangeShapeParticles(
    MagicObjectType type) const {
  if (type == MagicObjectType::FruitPot) return fruitPotParticles.selectorChangeshapeParticles;
  if (type == MagicObjectType::TeaMachine) return teaMachineParticles.selectorChangeshapeParticles;
  return cubeParticles.selectorChangeshapeParticles;
}

const TopFloorParticlesHub::Particles& TopFloorParticlesHub::GetEatingParticles(MagicObjectType type) const {
  if (type == MagicObjectType::Cube) return cubeParticles.eatingParticles;
  if (type == MagicObjectType::TeaMachine) return teaMachineParticles.eatingParticles;
  return fruitPotParticles.eatingParticles;
}

// An empty reference is allowed and plays nothing. The system is moved before it plays, so that it
// starts at the new place. It is moved itself and not copied, so a second call takes the same
// system elsewhere.
void TopFloorParticlesHub::PlayAt(const Particles& particles, const Vector3& place) {
  if (!particles) return;
  particles->Owner().SetPosition(place);
  particles->Play();
}

}  // namespace Creakhall
