#pragma once
// Plays clips by name on its object and everything below it.
//
//   animation->CrossFade("Wave", 0.2f);
//   animation->CrossFadeQueued("Idle");            // once the wave is over
//   animation->State("Idle")->speed = 1.5f;
//
// Every value that playing clips animate is written in each frame, before the late hooks, which may correct
// it. What no playing clip animates belongs to the code.
#include <string>
#include <vector>

#include "engine/animation/AnimationState.h"
#include "engine/animation/ClipPlayer.h"

namespace engine {

enum class PlayMode : uint8_t { kStopSameLayer, kStopAll };
enum class QueueMode : uint8_t { kCompleteOthers, kPlayNow };

class Animation : public ClipPlayer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;
  void OnEnable() override;
  void OnDisable() override;

  // --- Clips. An unknown name gives none.
  const Ref<AnimationClip>& Clip() const { return m_Clip; }  // the default one
  void SetClip(Ref<AnimationClip> clip);                     // added when it isn't there yet
  void AddClip(const Ref<AnimationClip>& clip, const std::string& name = {});  // replaces one of that name
  void RemoveClip(const std::string& name);
  Ref<AnimationClip> GetClip(const std::string& name) const;
  Ref<AnimationState> State(const std::string& name) const;
  const std::vector<Ref<AnimationState>>& States() const { return states_; }  // in order of adding
  void SetPlayAutomatically(bool automatically);
  ClipWrap Wrap() const { return m_Wrap; }
  void SetWrap(ClipWrap wrap) { m_Wrap = wrap; }

  // --- Playing. A clip that plays already goes on; Rewind it first to start over. False when there is no
  // such clip.
  bool Play(PlayMode mode = PlayMode::kStopSameLayer);  // the default clip
  bool Play(const std::string& name, PlayMode mode = PlayMode::kStopSameLayer);
  bool CrossFade(const std::string& name, float seconds = 0.3f, PlayMode mode = PlayMode::kStopSameLayer);
  // Brings one clip to a weight and leaves the others; at 0 it stops.
  bool Blend(const std::string& name, float weight = 1, float seconds = 0.3f);
  // Give a state of their own, which is gone when it has played. The others are over when they end or have
  // faded out; a cross-fade begins so that it ends with them.
  Ref<AnimationState> PlayQueued(const std::string& name, QueueMode queue = QueueMode::kCompleteOthers,
                                 PlayMode mode = PlayMode::kStopSameLayer);
  Ref<AnimationState> CrossFadeQueued(const std::string& name, float seconds = 0.3f,
                                      QueueMode queue = QueueMode::kCompleteOthers,
                                      PlayMode mode = PlayMode::kStopSameLayer);
  void Stop();  // also what is queued
  void Stop(const std::string& name);
  void Rewind();
  void Rewind(const std::string& name);
  bool IsPlaying() const;
  bool IsPlaying(const std::string& name) const;
  // Writes the pose of the playing clips now, without moving on.
  void Sample();

 protected:
  void Advance() override;

 private:
  struct Queued {
    Ref<AnimationState> state;
    float seconds;
    PlayMode mode;
  };
  void PlayByName(std::string name);
  bool StartNow(const std::string& name, float seconds, PlayMode mode);
  void Start(AnimationState& state, float seconds, PlayMode mode);
  void Wake(AnimationState& state);
  void RunQueue();
  bool IsDue(size_t index) const;
  ClipWrap WrapOf(const AnimationState& state) const;
  void WritePose(std::vector<PendingSwitch>& switches);

  Ref<AnimationClip> m_Clip;
  std::vector<Ref<AnimationClip>> m_Clips;
  bool m_PlayAutomatically = true;
  ClipWrap m_Wrap = ClipWrap::kDefault;
  std::vector<Ref<AnimationState>> states_;
  std::vector<Queued> queue_;
  bool advanced_ = false;
};

}  // namespace engine
