#pragma once
// What many parts of the ride need: sounds and templates by name, what lies under a finger, distances on the
// track.
#include <string>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "framework/play/sounds/AudioPlayer.h"

namespace engine {
class Camera;
class SceneObject;
class Sprite;
class Texture;
}  // namespace engine

namespace Tracklet {

class Utils {
 public:
  // Finger movements are divided by it, so that a gesture covers the same share of every screen.
  static float Scale();
  static float ScaleFor(int height) { return static_cast<float>(height) * 0.0012f + 0.2178f; }
  static int NativeWidth();
  static int NativeHeight();
  static float NativeDPI();  // 320 when the device doesn't say
  // What the names of pictures for this screen end with: "-hd2", "-hd" or nothing.
  static std::string Suffix() { return SuffixFor(NativeWidth(), NativeHeight()); }
  static std::string SuffixFor(int width, int height);
  // "gui/train_button": the picture for this screen, or the one for all. None when there is neither.
  static engine::Ref<engine::Sprite> LoadSprite(const std::string& path);
  static engine::Ref<engine::Texture> LoadTexture(const std::string& path);

  static engine::Ref<engine::Camera> CurrentCamera();  // that of the view; none when there is none
  // What the view's camera sees at this pixel first. None when there is nothing to touch.
  static engine::Ref<engine::SceneObject> PickObject(engine::Vector2 screen,
                                                     engine::Vector3* localHitPosition = nullptr);
  // Whether the object lies anywhere behind this pixel.
  static bool RaycastHits(const engine::SceneObject& object, engine::Vector2 screen);

  // The way forward on the closed track from `from` to `to`; both 0 to 1.
  static double TimeDistance(double to, double from) { return to >= from ? to - from : 1 - from + to; }

  // "Sounds/train_horn". None when the module has no such sound.
  static engine::Ref<engine::AudioClip> Sound(const std::string& name);
  // Once, as loud and high as a source; none when there is no such sound.
  static engine::Ref<MirelAudio::AudioPlayer> Play(const std::string& name, float volume = 1,
                                                   float pitch = 1);
  static engine::Ref<MirelAudio::AudioPlayer> Play(const std::string& name,
                                                   const engine::Ref<engine::AudioSource>& like);

  // A copy of "cargo/CargoLogs" under its parent, named as the template. None when the module has no such
  // template.
  static engine::Ref<engine::SceneObject> Make(const std::string& name, engine::SceneObject& parent);
  // The number at the end of a station's name.
  static int NumberOf(const engine::SceneObject& station);
  // From wherever it is, inactive or not; "/Train/Seat" begins at a root. Throws when the scene lacks it.
  static engine::Ref<engine::SceneObject> Find(const std::string& path);
};

}  // namespace Tracklet
