#pragma once
// What moves on an object over time, and what is called at which moment. In a .clip file, a track and an
// event are a line each:
//   wrap: Loop
//   tracks:
//     - Body/Arm rotation.z 0:0 0.5:30 1:0        an object below, one of its values, a curve
//     - . scale 0:1 0.2:1.3 0.5:1                 the object itself; one curve for x, y and z
//     - '"Left Leg" position 0:0 1:2 | 0:0 1:1'   a name with a space; x | y | z
//     - Face SpriteRenderer.color.a ease 0 1      any number, flag, colour or vector of a component
//     - {path: Face, property: sprite, frames: [Face1.png, Face2.png], frameRate: 12}
//   events:
//     - 0.4 Clap                                  called on every component of the object that has it
//     - 0.8 Say hello                             with an argument
// Values are named as AnimatedValue.h says.
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Asset.h"

namespace engine {

class SceneObject;

enum class ClipWrap : uint8_t {
  kDefault,  // as the player says, else as the clip says, else once
  kOnce,     // stops at its end
  kLoop,
  kPingPong,
  kClampForever,  // holds its last pose and goes on playing
};

struct ClipTrack {
  std::string path;  // "Body/Arm"; empty or ".": the animated object itself
  std::string property;
  std::vector<Curve> curves;       // one for all parts of the value, or one a part
  std::vector<Ref<Asset>> frames;  // pictures, meshes, materials: the curve's value says which one, from 0
  float frameRate = 0;             // frames without a curve follow one another at this rate

  float Duration() const;
  const Ref<Asset>& FrameAt(float time) const;  // of a track that has frames
  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);
};

struct ClipEvent {
  float time = 0;
  std::string call;      // the operation's name
  std::string argument;  // a text or a number; may be empty
  Ref<Object> object;    // an object as the argument

  Argument GetArgument() const;
  bool operator==(const ClipEvent&) const = default;
  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);
};

class AnimationClip : public Asset {
 public:
  AnimationClip() = default;
  AnimationClip(const std::string& name, std::vector<ClipTrack> tracks, std::vector<ClipEvent> events = {},
                ClipWrap wrap = ClipWrap::kDefault);

  float Length() const { return length_; }  // up to the last key or event, unless it was set
  void SetLength(float seconds);
  ClipWrap Wrap() const { return m_Wrap; }
  void SetWrap(ClipWrap wrap) { m_Wrap = wrap; }
  const std::vector<ClipTrack>& Tracks() const { return m_Tracks; }
  void AddTrack(ClipTrack track);
  void AddTrack(std::string_view line);                              // as in content
  const std::vector<ClipEvent>& Events() const { return m_Events; }  // in order of time
  void AddEvent(ClipEvent event);  // one that is there already isn't added again
  void AddEvent(std::string_view line);

  // Puts the object into the pose that the clip has at a time.
  void Sample(SceneObject& object, float time) const;

  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;

 private:
  float m_Length = 0;
  ClipWrap m_Wrap = ClipWrap::kDefault;
  std::vector<ClipTrack> m_Tracks;
  std::vector<ClipEvent> m_Events;
  float length_ = 0;
};

}  // namespace engine
