/*
 * Builds a figure straight from its text: skeleton and mesh come from the same BodyText. Place
 * then makes a new object tree for each call, and those trees share the one mesh.
 */
#include "tools/bodies/figure/Actor.h"

#include <chrono>
#include <filesystem>

#include "tools/bodies/ReadBody.h"

using namespace engine;
using Toolkit::BodyBuild::Skeleton;

FigureModel FigureModel::Make(const std::string& file) {
  auto start = std::chrono::steady_clock::now();
  FigureModel model;
  model.name = std::filesystem::path(file).stem();
  Toolkit::BodyBuild::BodyText text = ReadBody(file);
  model.skeleton = text.ReadSkeleton();
  model.mesh = MakeAsset<Mesh>();
  // Only the list part of the mesh is assigned, so the bounds have to be calculated afterwards.
  static_cast<MeshLists&>(*model.mesh) = text.Build();
  model.mesh->RecalculateBounds();
  model.seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  return model;
}

Ref<SceneObject> FigureModel::Place(const Ref<Material>& material) const {
  Ref<SceneObject> figure = SceneObject::Create(name);
  std::vector<Ref<SceneObject>> bones;
  for (const Skeleton::Bone& bone : skeleton.Bones()) {
    bool root = bone.parent < 0;
    // Parents must stand before their children in the skeleton, or bones[bone.parent] would not
    // exist yet.
    bones.push_back(SceneObject::Create(bone.name, root ? figure.Get() : bones[bone.parent].Get()));
    // A bone at height 3 whose parent is at 2 gets the local height 1.
    bones.back()->SetLocalPosition(root ? bone.at : bone.at - skeleton.Bones()[bone.parent].at);
  }
  auto skin = figure->Add<SkinnedMeshRenderer>();
  skin->SetSharedMesh(mesh);
  skin->SetSharedMaterial(material);
  skin->SetBones(std::move(bones));
  return figure;
}
