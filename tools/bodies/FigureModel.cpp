/*
 * Loads a figure asset, makes its mesh at once and measures the time, loading included. Place then
 * builds a new object tree from the finished plan; figures placed from one model share its mesh.
 */
#include "tools/bodies/FigureModel.h"

#include <chrono>
#include <filesystem>

#include "toolkit/bodies/Body.h"
#include "tools/author/ReadAsset.h"

using namespace engine;
using Toolkit::BodyBuild::Skeleton;

FigureModel FigureModel::Make(const std::string& file) {
  auto start = std::chrono::steady_clock::now();
  FigureModel model;
  std::filesystem::path path(file);
  model.name = path.stem();
  // The path is made absolute first, as a bare file name has no folders to climb:
  // /c/toys/fox/Fox.asset gives /c.
  model.content = std::filesystem::absolute(path).parent_path().parent_path().parent_path();
  Ref<Toolkit::Body> body = author::ReadAsset(path.parent_path(), path.filename()).As<Toolkit::Body>();
  if (!body) throw std::runtime_error(file + " is no figure.");
  body->MakeNow();
  model.body = body;
  model.seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  return model;
}

Ref<SceneObject> FigureModel::Place(const Ref<Material>& material) const {
  Ref<SceneObject> figure = SceneObject::Create(name);
  std::vector<Ref<SceneObject>> bones;
  for (const Skeleton::Bone& bone : body->Plan().skeleton.Bones()) {
    bool root = bone.parent < 0;
    // The parent must come earlier in the skeleton, as its object is taken from the list being
    // filled.
    bones.push_back(SceneObject::Create(bone.name, root ? figure.Get() : bones[bone.parent].Get()));
    // Bone places are measured from the figure, local positions from the parent.
    bones.back()->SetLocalPosition(root ? bone.at : bone.at - body->Plan().skeleton.Bones()[bone.parent].at);
  }
  auto skin = figure->Add<SkinnedMeshRenderer>();
  skin->SetSharedMesh(body);
  skin->SetSharedMaterial(material);
  skin->SetBones(std::move(bones));
  return figure;
}
