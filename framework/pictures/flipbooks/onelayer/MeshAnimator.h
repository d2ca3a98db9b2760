#pragma once
// Plays a flip-book of one layer on the mesh renderer of its object, a number of times over.
#include "framework/pictures/flipbooks/FrameStepper.h"
#include "framework/pictures/flipbooks/onelayer/MeshLoader.h"

namespace engine {
class Material;
class MeshRenderer;
}  // namespace engine

namespace MirelEngine {

class MeshAnimator;

class IMeshAnimatorDelegate {
 public:
  virtual ~IMeshAnimatorDelegate() = default;
  virtual void OnMeshAnimatorFrame(MeshAnimator& animator) = 0;
  virtual void OnMeshAnimatorPlay(MeshAnimator& animator) = 0;
  virtual void OnMeshAnimatorStop(MeshAnimator& animator) = 0;
};

class MeshAnimatorDelegate : public engine::Component, public IMeshAnimatorDelegate {
 public:
  void OnMeshAnimatorFrame(MeshAnimator&) override {}
  void OnMeshAnimatorPlay(MeshAnimator&) override {}
  void OnMeshAnimatorStop(MeshAnimator&) override {}
};

class MeshAnimator : public engine::Component, protected MirelMesh::FrameStepper {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override {
    if (AutoPlay) Play();
  }
  void OnFrame() override;

  engine::Ref<MeshAnimationAsset> Animation;       // in use
  engine::Ref<MeshAnimationAsset> AnimationAsset;  // taken into use at creation
  std::string AnimationAssetPath, AnimationAssetGuid;
  engine::Ref<IMeshAnimatorDelegate> Delegate;  // none: the first one beside it
  bool AutoPlay = false, IsAsync = false;       // loaded by its guid when Load is called
  int DefaultFrame = 0;
  int Loop() const { return m_Loop; }  // passes after the first; -1: for ever
  void SetLoop(int passes) { m_Loop = passes < -1 ? -1 : passes; }
  using FrameStepper::ElapsedTime;
  using FrameStepper::IsComplete;
  using FrameStepper::IsPlaying;

  // Playing at the last frame starts over.
  virtual void Play();
  void Play(int frame) {
    Jump(frame);
    Play();
  }
  void Stop() override;
  void Stop(int frame) {
    Stop();
    Jump(frame);
  }
  void Jump(int frame);
  virtual void Step(float seconds);

  // Frames are counted over all passes; the index is that of the mesh shown.
  int CurrentFrame() const { return m_CurrentFrame; }
  int CurrentIndex() const { return IsLoaded() ? m_CurrentFrame % Animation->FrameCount() : 0; }
  int LastFrame() const;
  int LastIndex() const { return IsLoaded() ? Animation->FrameCount() - 1 : 0; }
  virtual int ClampFrame(int frame) const;
  engine::Ref<engine::Mesh> SharedMesh() const;
  bool IsLoaded() const { return Animation && Animation->FrameCount() > 0; }
  float Duration() const { return Animation ? Animation->Duration : -1; }
  float Progress() const;  // of the pass, 0 to 1
  engine::Bounds Bounds();
  engine::Bounds Crop() const;  // the animation's, in the world; flat
  engine::MeshRenderer& Renderer();
  static const engine::Ref<engine::Material>& DefaultMaterial();

  // Only when it is async and not loaded yet: otherwise null. Shows nothing by itself.
  MeshLoader::Operation Load(int priority = 0);
  void Unload();
  const MeshLoader::Operation& LoadOperation() const { return m_LoadOperation; }
  bool IsLoading() const { return m_IsLoading; }

 protected:
  void Begin(int frame);
  bool IsAtEnd(int) const override { return m_Loop >= 0 && m_CurrentFrame == LastFrame(); }

 private:
  void Turn(int way) override;
  void Show();
  engine::Routine WaitForAnimation();
  int m_CurrentFrame = 0, m_Loop = 0;
  engine::Ref<engine::MeshRenderer> m_MeshRenderer;
  MeshLoader::Operation m_LoadOperation;
  bool m_IsLoading = false;
};

}  // namespace MirelEngine
