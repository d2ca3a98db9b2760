/*
 * Finds things for the rest of the ride: assets by name, objects under a pixel and objects by
 * path. Pictures first get the ending that fits the screen and then go through Load, as sounds and
 * templates do with their own endings. Touch queries cast a ray from whichever camera is enabled.
 * What is missing comes back as an empty Ref, except in Find, which throws.
 */
#include "modules/Tracklet/game/Utils.h"

#include <cstdlib>
#include <stdexcept>

#include "engine/device/Screen.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Tracklet {

// --- The screen

float Utils::Scale() { return ScaleFor(Screen::Height()); }
int Utils::NativeWidth() { return Screen::Width(); }
int Utils::NativeHeight() { return Screen::Height(); }
float Utils::NativeDPI() {
  constexpr float kDefault = 320;
  return Screen::Dpi() > 0 ? Screen::Dpi() : kDefault;
}
std::string Utils::SuffixFor(int width, int height) {
  // Either side is enough, and the larger size is asked first: 1280 by 720 gives "-hd", 2048 by
  // 1152 gives "-hd2" by its width alone.
  return width >= 2048 || height >= 1536 ? "-hd2" : width >= 800 || height >= 480 ? "-hd" : "";
}

// --- Under a finger

Ref<Camera> Utils::CurrentCamera() {
  // The order decides if more than one is enabled: the cab's camera comes first.
  for (const Ref<Camera>& camera : {CameraController::FirstPersonCamera, CameraController::ThirdPersonCamera,
                                    CameraController::FixedCamera})
    if (camera && camera->Enabled()) return camera;
  return {};
}

Ref<SceneObject> Utils::PickObject(Vector2 screen, Vector3* localHitPosition) {
  Ref<Camera> camera = CurrentCamera();
  RaycastHit3D hit = camera ? Physics3D::Raycast(camera->ScreenRay(screen)) : RaycastHit3D();
  if (!hit) return {};
  SceneObject& object = hit.collider->Owner();
  // In the object's own space, so the point still fits after the object has moved. Left untouched
  // when nothing is hit.
  if (localHitPosition) *localHitPosition = object.InverseTransformPoint(hit.point);
  return &object;
}

bool Utils::RaycastHits(const SceneObject& object, Vector2 screen) {
  Ref<Camera> camera = CurrentCamera();
  if (!camera) return false;
  RaycastHit3D hits[32];
  // Takes in what lies along the ray up to 1000 units, at most 32 hits, so an object hidden behind
  // others is found too.
  int count = Physics3D::Raycast(camera->ScreenRay(screen), 1000, hits);
  return std::any_of(hits, hits + count,
                     [&](const RaycastHit3D& hit) { return &hit.collider->Owner() == &object; });
}

// --- By name

template <class T>
static Ref<T> Load(const std::string& name) {
  Ref<MirelCore::ResourceReference> reference = VornaletApp::ScopedAssetMap::GetResourceReference(name);
  return reference ? MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>()
                   : Ref<T>();
}

static std::string ForScreen(const std::string& path) {
  const std::string sized = path + Utils::Suffix() + ".png";
  // On a 1280 by 720 screen "gui/train_button" becomes "gui/train_button-hd.png" if the module has
  // it, otherwise "gui/train_button.svg". Whether the latter exists shows in Load.
  return Toolkit::Visit::Has(sized) ? sized : path + ".svg";
}
Ref<Sprite> Utils::LoadSprite(const std::string& path) { return Load<Sprite>(ForScreen(path)); }
Ref<Texture> Utils::LoadTexture(const std::string& path) { return Load<Texture>(ForScreen(path)); }

Ref<AudioClip> Utils::Sound(const std::string& name) { return Load<AudioClip>(name + ".tune"); }

Ref<MirelAudio::AudioPlayer> Utils::Play(const std::string& name, float volume, float pitch) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  Ref<MirelAudio::AudioPlayer> player = manager ? manager->Play(Sound(name)) : Ref<MirelAudio::AudioPlayer>();
  // Empty when there is no manager; callers have to check the result as well.
  if (player) {
    player->Source().SetVolume(volume);
    player->Source().SetPitch(pitch);
  }
  return player;
}
Ref<MirelAudio::AudioPlayer> Utils::Play(const std::string& name, const Ref<AudioSource>& like) {
  // Without a source to copy, volume and pitch are both 1.
  return like ? Play(name, like->Volume(), like->Pitch()) : Play(name);
}

Ref<SceneObject> Utils::Make(const std::string& name, SceneObject& parent) {
  Ref<SceneObject> original = Load<SceneObject>(name + ".template");
  if (!original) return {};
  Ref<SceneObject> made = Instantiate(original.Get(), &parent);
  // "cargo/CargoLogs" becomes "CargoLogs". Without a slash, rfind gives npos, and npos + 1 is 0,
  // so the whole name is kept.
  made->SetName(name.substr(name.rfind('/') + 1));
  return made;
}

int Utils::NumberOf(const SceneObject& station) {
  const std::string& name = station.Name();
  // Reads the last character alone: a name ending in 3 gives 3, one ending in a letter gives 0.
  return name.empty() ? 0 : std::atoi(&name.back());
}

Ref<SceneObject> Utils::Find(const std::string& path) {
  bool fromRoot = path.starts_with('/');
  // Skips one character if there is a leading slash, as true counts as 1. "/Train/Seat" leaves
  // "Train/Seat", whose first part is "Train".
  std::string_view rest = std::string_view(path).substr(fromRoot);
  std::string_view first = rest.substr(0, rest.find('/'));
  for (Scene* scene : Scenes::Loaded())
    for (SceneObject* root : scene->roots) {
      // With a leading slash the first part must be the name of a root; otherwise it may also lie
      // anywhere below one.
      Ref<SceneObject> found = root->Name() == first ? Ref<SceneObject>(root)
                               : fromRoot            ? Ref<SceneObject>()
                                                     : root->FindBelow(first);
      // The rest of the path, "Seat" in the example, is sought from there. If it is missing, the
      // search goes on with the next root.
      if (found && first.size() < rest.size()) found = found->FindChild(rest.substr(first.size() + 1));
      if (found) return found;
    }
  throw std::runtime_error("The ride needs an object " + path);
}

}  // namespace Tracklet
