#pragma once
// For developers: photographs the blob as every element, for the table, and once more at large. Its scene is
// PhotoBooth.scene; whoever needs it makes it the intro's next scene, and starts the app in the project's
// folder, where the pictures belong.
#include "engine/core/Routine.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Periodo {

// Takes pictures of what is in the middle of its camera's view.
class FrameCapture : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Camera", Camera); }
  void OnStart() override;
  Ref<engine::Texture> DoCapture(int width, int height, float cameraDistance) const;

 private:
  static constexpr int zoomScale = 2;  // the view is so many times as wide as the picture
  Ref<engine::Camera> Camera;
};

// A square picture that grows photo by photo, and its file.
class PhotoPaper : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;  // a run adds to the picture that is there
  float CameraDistance = -14;
  int Size = 2048;

 protected:
  virtual const char* Folder() const = 0;
  void Add(int left, int bottom, engine::Texture& photo);
  void SaveAs(const std::string& name) const;

 private:
  float AlphaMultiplier = 3;
  Ref<engine::Texture> texture_;
  bool isDirty_ = false;
};

// Elements 1 to 64, or those that follow.
class Atlas : public PhotoPaper {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void AddTexture(int left, int bottom, engine::Texture& photo) { Add(left, bottom, photo); }
  void Save() const { SaveAs(OwnerName()); }
  int Number = 0;

 private:
  const char* Folder() const override { return "content/Periodo/Atlases/"; }
};

class HigResPicture : public PhotoPaper {
 public:
  HigResPicture() { CameraDistance = -12; }
  void AddTexture(engine::Texture& photo) { Add(0, 0, photo); }
  void Save(const std::string& elementName) const { SaveAs(elementName); }

 private:
  const char* Folder() const override { return "HighResBlobPictures/"; }
};

// So that they don't all look alike.
class PoseRandomizer : public Toolkit::SingleBehaviour<PoseRandomizer> {
 public:
  void RandomizeBlobPose(const std::vector<std::string>& animationClipNames);
};

class PhotoBooth : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnGui() override;

 private:
  engine::Routine TakePhoto(Ref<BlobDescription> element, bool save, bool randomizePose);
  engine::Routine TakePhotos();
  bool ChangeBlob(const std::string& symbol);
  void Capture(const BlobDescription& element);
  void ReadClipNames();
  void SaveAtlases() const;

  std::vector<Ref<engine::SceneObject>> ObjectsToRemove;  // copies of them are in the way
  int TakePhotoKey = 'a';
  std::vector<Ref<Atlas>> atlases;
  Ref<HigResPicture> HighResPicture;
  Ref<FrameCapture> Camera;
  int NumAtlasDivisions = 8;
  std::vector<std::string> animationClipNames_;
  std::string currentAnimationClip_, currentElement_ = "H";
  float animationTime_ = 0;
  int currentAtomicNumber_ = 1;
};

}  // namespace Periodo
