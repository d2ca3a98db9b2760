/*
 * Builds flip-books for tests and keeps a record of what their animators report. Frame i carries
 * quads i + 1 wide, so a test can read the shown frame off a mesh's bounds. NewAnimator puts the
 * animation into a source, adds a Diary and then the animator, all on one object; the Diary writes
 * the animator's jumps, plays and stops as words, which a test takes out with Read.
 */
#pragma once
// Flip-books whose frames are told apart by the width of their mesh, and a diary of what they do.
#include "engine/render/Renderer.h"
#include "framework/pictures/flipbooks/MeshAnimatorMultiplexer.h"
#include "tests/engine/scene/WorldTest.h"

inline engine::Ref<MirelMesh::MeshAnimation> NewAnimation(int frameCount, int framesPerSecond,
                                                          int layerCount = 1) {
  auto animation = engine::MakeAsset<MirelMesh::MeshAnimation>();
  std::vector<MirelMesh::MeshAnimationFrame> frames(static_cast<size_t>(frameCount));
  std::vector<MirelMesh::MeshAnimationLayer> layers(static_cast<size_t>(layerCount));
  for (int i = 0; i < frameCount; ++i)
    for (MirelMesh::MeshAnimationLayer& layer : layers) {
      layer.m_Meshes.push_back(engine::Mesh::Quad(static_cast<float>(i + 1)));
      // A frame gathers one mesh from each layer, and shares it with that layer: 3 frames of 2
      // layers make 6 quads, and frame 2 holds two that are 3 wide.
      frames[static_cast<size_t>(i)].m_Meshes.push_back(layer.m_Meshes.back());
    }
  animation->SetFrames(std::move(frames));
  animation->SetLayers(std::move(layers));
  animation->SetFramesPerSecond(framesPerSecond);
  animation->ResetVersion();
  return animation;
}

struct Diary : engine::Component, MirelMesh::IMeshAnimatorObserver {
  std::string text;
  void OnMeshAnimatorJump(MirelMesh::MeshAnimator& a) override {
    text += std::to_string(a.CurrentIndex()) + " ";
  }
  void OnMeshAnimatorPlay(MirelMesh::MeshAnimator&) override { text += "play "; }
  void OnMeshAnimatorStop(MirelMesh::MeshAnimator& a) override { text += a.IsComplete ? "end " : "stop "; }
  // The exchange leaves the text empty, so a test sees just what has happened since its last Read.
  std::string Read() { return std::exchange(text, {}); }
};

inline engine::Ref<MirelMesh::MeshAnimator> NewAnimator(const std::string& name,
                                                        engine::Ref<MirelMesh::MeshAnimation> animation,
                                                        engine::SceneObject* parent = nullptr) {
  auto object = engine::SceneObject::Create(name, parent);
  object->Add<MirelMesh::MeshAnimationSource>()->SetAnimation(animation);
  object->Add<Diary>();
  return object->Add<MirelMesh::MeshAnimator>();
}
