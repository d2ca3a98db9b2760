/*
 * Moves the cameras beside the main one and sets the light of the room. The containers react to
 * events: one pans sideways, one copies the main camera's size and place, and a room's camera
 * takes the place of the one before. The light camera draws into a texture that is published as a
 * global property, and gives RoomsHandler the callbacks for its level and its switching on and
 * off. The pan and the change of room cameras both broadcast a resize, so that whatever depends on
 * the view follows.
 */
#include "modules/Hushwick/cameras/Cameras.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/Toy.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

// --- The attic's

void AtticCameraContainer::OnEnable() {
  defaultX_ = Owner().Position().x;
  Listen(Events::VictimLeftScreen, this, &AtticCameraContainer::Pan);
  Listen(Events::FadeToClear, this, &AtticCameraContainer::ResetPosition);
}

static void MoveToX(SceneObject& object, float x) {
  object.SetPosition({x, object.Position().y, object.Position().z});
}

void AtticCameraContainer::Pan(std::string) {
  if (RoomsHandler::CurrentRoomName() == RoomsHandler::ATTIC) StartRoutine(PanRight(), "Pan");
}
Routine AtticCameraContainer::PanRight() {
  while (Owner().Position().x < moveToX) {
    // The limit stops a long frame from going too far: from 6.4, at speed 2 and 0.1 seconds, 6.6
    // becomes 6.5.
    MoveToX(Owner(), std::min(Owner().Position().x + moveSpeed * Time::DeltaTime(), moveToX));
    Bus::Broadcast(Events::ResizeCamera);  // what keeps to the screen's edge comes along
    co_await NextFrame();
  }
  MoveToX(Owner(), moveToX);  // from beyond it, too
  if (OwnerName() == "RoomCamera") Bus::Broadcast(Events::FinishedPan);
}
void AtticCameraContainer::ResetPosition(float) {
  // Stopped first, or the pan would go on from the default place in the next frame.
  StopRoutine("Pan");
  MoveToX(Owner(), defaultX_);
}

// --- The rooms'

void CameraContainer::Resize() {
  Ref<Camera> main = Camera::Main(), own = Get<Camera>();
  if (!main || !own) return;
  own->orthographicSize = main->orthographicSize;
  Owner().SetPosition(main->Owner().Position());
}

void RoomCameraContainer::DestroyOldCam(CRoom*) {
  // A camera that is already the recorded one must not destroy itself when the event comes again.
  if (removeCam_ && removeCam_.Get() != &Owner())
    DestroyNow(removeCam_);  // the new one is the main camera at once
  removeCam_ = &Owner();
  Bus::Broadcast(Events::ResizeCamera);
}
void TempCameraContainer::Die(CRoom*) { Destroy(&Owner()); }

// --- Light

void LightCamera::OnCreate() {
  myCamera_ = Get<Camera>();
  myColor_ = defaultColor_ = myCamera_->backgroundColor;
  // The effect goes first, because it is only stored; the level's change then reads it.
  RoomsHandler::SetLighting = [](float level, float effect) {
    LightingEffect(effect);
    AffectBaseLighting(level);
  };
  RoomsHandler::SetLightRendering = &LightCamera::EnableRender;
}

// Things that stand in front of a light are drawn over it, flat, in the light of the room.
void LightCamera::OnStart() {
  auto light = MakeAsset<RenderTexture>(Screen::Width(), Screen::Height());
  light->KeepBright();
  myCamera_->SetTarget(light);
  myCamera_->replacement = Shader::Find("Vornalet/Content/Hushwick/Hidden/Light Flat Color");
  // A negative layer number would make the shift undefined, so it falls back to layer 0.
  myCamera_->replacedLayers = 1u << std::max(LayerMask::NameToLayer("Default"), 0);
  myCamera_->beforeDraw.Add({this, &LightCamera::BeforeDraw});
  GlobalProperties().SetTexture("_RT", light);
}
// The texture and the callbacks are held outside this object, so they are taken back when it goes.
void LightCamera::OnDestroy() {
  GlobalProperties().Remove(PropertyOf("_RT"));
  RoomsHandler::SetLighting = {};
  RoomsHandler::SetLightRendering = {};
}
void LightCamera::BeforeDraw(Camera* camera) {
  GlobalProperties().SetColor("_LightColor", camera->backgroundColor);
}

void LightCamera::EnableRender(bool enable) {
  if (myCamera_) myCamera_->SetEnabled(enable);
}
// Lightning in a room that is lit already: bright, but not white.
static constexpr float kBrightestFlash = 2.6f;

void LightCamera::AffectBaseLighting(float level) {
  if (!myCamera_) return Log::Error("No lightcamera yet");
  // The cap holds back the effect, not the level itself: level 1 with effect 3 gives 2.6, but
  // level 3 with effect 1 stays 3.
  float share = std::min(level * lightingEffect, std::max(level, kBrightestFlash));
  // What goes beyond the room's own light is blue.
  float warm = share > level ? (level + 0.6f * (share - level)) / share : 1;
  // Red and green get the level plus 0.6 of the excess, blue all of it: level 1 and share 2.6 give
  // 1.96 against 2.6.
  myCamera_->backgroundColor = {myColor_.r * share * warm, myColor_.g * share * warm, myColor_.b * share,
                                myColor_.a * share};
}

// Takes x as set for a 4:3 screen: on 16:9, 3 becomes 4. This happens once, at creation.
void CStretchPosition::OnCreate() {
  float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  MoveToX(Owner(), Owner().Position().x * aspect / 1.3333334f);
}

}  // namespace Hushwick
