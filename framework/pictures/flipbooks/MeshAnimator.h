#pragma once
// Plays a flip-book: shows one frame of the animation of the source beside it, a mesh a layer, and tells the
// observers on its own object when it jumps to another frame, starts and stops.

#include "engine/core/Event.h"
#include "framework/pictures/flipbooks/FrameStepper.h"
#include "framework/pictures/flipbooks/MeshAnimation.h"
#include "framework/pictures/flipbooks/MeshAnimatorLayer.h"

namespace MirelMesh {

class MeshAnimator;

enum class MeshAnimatorDirection { Forward, Reverse };
// How long a rendered frame counts: as long as it took, or always one at the target frame rate.
enum class MeshAnimatorFramerate { Variable, Fixed };
// Auto: on a canvas when the animator's object has a rectangle.
enum class MeshAnimatorRenderMode { Auto, Default, Canvas };

class IMeshAnimatorObserver {
 public:
  virtual ~IMeshAnimatorObserver() = default;
  virtual void OnMeshAnimatorJump(MeshAnimator& animator) = 0;
  virtual void OnMeshAnimatorPlay(MeshAnimator& animator) = 0;
  virtual void OnMeshAnimatorStop(MeshAnimator& animator) = 0;  // at the end, IsComplete is true
};

// Hands the news on to whoever set the callbacks.
class MeshAnimatorObserver : public engine::Component, public IMeshAnimatorObserver {
 public:
  using Delegate = engine::Event<MeshAnimator&>;
  Delegate JumpDelegate, PlayDelegate, StopDelegate;
  void OnMeshAnimatorJump(MeshAnimator& a) override {
    if (Enabled()) JumpDelegate(a);
  }
  void OnMeshAnimatorPlay(MeshAnimator& a) override {
    if (Enabled()) PlayDelegate(a);
  }
  void OnMeshAnimatorStop(MeshAnimator& a) override {
    if (Enabled()) StopDelegate(a);
  }
};

class MeshAnimator : public engine::Component, private FrameStepper {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override {
    if (IsPlaying) StartStepping();
  }
  void OnDisable() override;

  engine::Ref<MeshAnimation> Animation() const;  // none without a source
  bool AutoPlay = false, IsLoop = false, Locked = false;
  MeshAnimatorDirection Direction = MeshAnimatorDirection::Forward;
  MeshAnimatorFramerate Framerate = MeshAnimatorFramerate::Variable;
  MeshAnimatorRenderMode RenderMode = MeshAnimatorRenderMode::Auto;
  using FrameStepper::ElapsedTime;
  using FrameStepper::IsComplete;
  using FrameStepper::IsPlaying;
  bool IsStepping() const { return m_IsStepping; }

  // Playing at the last frame starts over.
  void Play();
  void Play(int index) {
    Jump(index);
    Play();
  }
  void Stop() override;
  void Stop(int frameIndex) {
    Stop();
    Jump(frameIndex);
  }
  void Jump() { Jump(m_CurrentIndex); }
  void Jump(int index);
  void Forward() { Direction = MeshAnimatorDirection::Forward; }
  void Reverse() { Direction = MeshAnimatorDirection::Reverse; }
  void StartStepping();
  void StepForward(int count) { Step(count, 1); }
  void StepReverse(int count) { Step(count, -1); }

  // Takes over another version of the source's animation.
  void Pull(bool force);
  // Makes the layers that are missing and removes those that the animation hasn't.
  void Build(bool force);
  bool Dirty() const;

  int CurrentIndex() const { return m_CurrentIndex; }
  void SetCurrentIndex(int index) { m_CurrentIndex = Normalize(index); }
  int LastIndex() const;
  int Normalize(int index) const;
  float IndexToRatio(int index) const;
  int RatioToIndex(float ratio) const;
  float Duration() const;  // seconds; -1 without an animation
  float Progress() const;  // 0 to 1
  bool IsVisible() const;
  engine::Bounds Bounds() const;  // flat, in the world
  const std::vector<engine::Ref<AbstractMeshAnimatorLayer>>& Layers() const { return m_Layers; }

  // A canvas of its own keeps its changing meshes from being joined with others again and again.
  void BuildCanvasOptimization();
  void RemoveCanvasOptimization();

 private:
  engine::Routine RunSteps();
  bool CanGoOn();
  bool IsAtEnd(int way) const override { return !IsLoop && m_CurrentIndex == (way > 0 ? LastIndex() : 0); }
  void Turn(int way) override { Jump(m_CurrentIndex + way); }
  float FrameSeconds() const;
  void Tell(void (IMeshAnimatorObserver::*what)(MeshAnimator&));
  engine::Ref<AbstractMeshAnimatorLayer> MakeLayer(int index, bool onCanvas, const MeshAnimation& animation);
  int m_CurrentIndex = 0;
  std::vector<engine::Ref<AbstractMeshAnimatorLayer>> m_Layers;
  std::string m_Version;
  bool m_EnableCanvasOptimization = false, m_RaycastTarget = false, m_IsStepping = false;
};

}  // namespace MirelMesh
