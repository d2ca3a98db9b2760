#pragma once
// For developers: photographs the blob as every element, for the table. Its scene is PhotoBooth.scene; the
// pictures are written to the folder in which the app runs.
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "modules/Periodo/elements/BlobDescription.h"

namespace Periodo {

// Takes pictures with its camera.
class FrameCapture : public engine::Component {
 public:
  Ref<engine::Texture> DoCapture(int size, float cameraDistance) const;
};

// One of the two pictures of 8 x 8 elements.
class Atlas : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Take(const FrameCapture& camera, int atomicNumber);
  void Save() const;

 private:
  int Number = 0, Size = 2048;
  float CameraDistance = -14;
  Ref<engine::Texture> texture_;
};

class PhotoBooth : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnGui() override;

 private:
  engine::Routine TakePhoto(Ref<BlobDescription> element, bool randomizePose);
  engine::Routine TakePhotos();
  void RandomizeBlobPose();
  void SaveAll() const;
  std::vector<Ref<Atlas>> atlases;
  Ref<FrameCapture> Capture;
  bool TakesAllAtStart = false;
  std::string currentElement_ = "H", currentAnimationClip_;
  float animationTime_ = 0;
};

}  // namespace Periodo
