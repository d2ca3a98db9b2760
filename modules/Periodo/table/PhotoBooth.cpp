/*
 * Photographs the blob as each element and gathers the photos in the atlases that the table shows.
 * TakePhoto changes the blob, waits for it to settle and offers the element to the atlases; an
 * atlas takes those in its own range of 64. The photos stay in memory until Save writes them, so a
 * run that stops early leaves the files as they were.
 */
#include "modules/Periodo/table/PhotoBooth.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Files.h"
#include "engine/gui/Gui.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/elements/ElementList.h"

using namespace engine;

namespace Periodo {

static constexpr int kDivisions = 8;

// The camera's former target is put back after the render, so it draws again where it did before.
// Its new distance stays.
Ref<Texture> FrameCapture::DoCapture(int size, float cameraDistance) const {
  Ref<Camera> camera = Get<Camera>();
  const Vector3 at = Owner().Position();
  Owner().SetPosition({at.x, at.y, cameraDistance});
  Ref<RenderTexture> film = MakeAsset<RenderTexture>(size, size, true, 4);
  const Ref<RenderTexture> before = camera->Target();
  camera->SetTarget(film);
  camera->Render();
  camera->SetTarget(before);
  return film->Read();
}

void Atlas::Fields(FieldVisitor& f) {
  f("Number", Number), f("Size", Size), f("CameraDistance", CameraDistance);
}

// A run adds to the picture that is there.
void Atlas::OnCreate() {
  // The owner's name is the file's name, here and in Save. Take reckons its tiles from Size, so an
  // old picture must have that size.
  const std::optional<std::string> old = Files::Read("Atlases/" + OwnerName() + ".png");
  texture_ = old ? Texture::FromBytes(*old) : MakeAsset<Texture>(Size, Size);
}

// What is half seen was mixed with the dark behind it: it takes the colour of what is solid beside it.
static void Develop(Texture& photo) {
  static constexpr int kReach = 3;
  // Colours are read from this copy, so a pixel already changed never serves as a source for the
  // next.
  const std::vector<Color32> taken = photo.Pixels();
  const int width = photo.Width(), height = photo.Height();
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      Color32 pixel = taken[static_cast<size_t>(y * width + x)];
      // Clear pixels have no colour to mend, and above 250 counts as solid.
      if (pixel.a == 0 || pixel.a > 250) continue;
      // Squared distance, here 18. The search needs less, so the corners at (3, 3) are left out.
      // With solid pixels 1 to the right and 2 above, 1 beats 4 and the right one gives its
      // colour. If none is in reach, the pixel stays as it was.
      int nearest = 2 * kReach * kReach;
      for (int dy = -kReach; dy <= kReach; ++dy)
        for (int dx = -kReach; dx <= kReach; ++dx) {
          const int far = dx * dx + dy * dy, ax = x + dx, ay = y + dy;
          if (far >= nearest || ax < 0 || ay < 0 || ax >= width || ay >= height) continue;
          const Color32 beside = taken[static_cast<size_t>(ay * width + ax)];
          if (beside.a <= 250) continue;
          nearest = far;
          pixel = {beside.r, beside.g, beside.b, pixel.a};
        }
      photo.SetPixel(x, y, pixel);
    }
}

void Atlas::Take(const FrameCapture& camera, int atomicNumber) {
  // Atlas 1 puts number 74 at 73 - 64 = 9, so column 1, row 1, just where PictureOf looks for it.
  // The two must keep the same 8 by 8 order.
  const int index = atomicNumber - 1 - Number * kDivisions * kDivisions, tile = Size / kDivisions;
  // Numbers of another atlas end here, so callers can offer any element to all atlases.
  if (index < 0 || index >= kDivisions * kDivisions) return;
  Ref<Texture> photo = camera.DoCapture(tile, CameraDistance);
  Develop(*photo);
  texture_->SetPixels(index % kDivisions * tile, index / kDivisions * tile, tile, tile,
                      photo->Pixels().data());
}
void Atlas::Save() const {
  Log::Info("Save Atlases/" + OwnerName());
  Files::Write("Atlases/" + OwnerName() + ".png", texture_->EncodePng());
}

void PhotoBooth::Fields(FieldVisitor& f) {
  f("atlases", atlases), f("FrameCapture", Capture), f("TakesAllAtStart", TakesAllAtStart);
}
void PhotoBooth::OnStart() {
  if (TakesAllAtStart) StartRoutine(TakePhotos());
}
void PhotoBooth::SaveAll() const {
  for (const Ref<Atlas>& atlas : atlases) atlas->Save();
}

void PhotoBooth::RandomizeBlobPose() {
  Ref<BlobFaceController> face = BlobFaceController::Instance();
  const std::vector<std::string> clips{"popup", "action-lift", "action-drag", "speak"};
  const std::string clip = clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))];
  // Keeps to the middle of the clip: one of 2 seconds is stopped between 0.4 and 1.6.
  face->ForcePlayAnimationAtTime(clip,
                                 Random::Range(0.2f, 0.8f) * face->ItsAnimation()->State(clip)->Length());
  Log::Info("forcing animation to " + clip);
}

Routine PhotoBooth::TakePhoto(Ref<BlobDescription> element, bool randomizePose) {
  Log::Info("Taking photo of: " + element->Name() + " " + std::to_string(element->AtomicNumber));
  // A blob that already is this element is taken without a wait, and its pose isn't changed even
  // if randomizePose is set.
  if (!(BlobController::Instance()->MainDescription == element)) {
    BlobController::Instance()->ChangeBlobDescription(element->Name(), false);
    // Lets the change go through a frame before the pose is forced; the second after it gives the
    // blob time to settle.
    co_await EndOfFrame();
    if (randomizePose) RandomizeBlobPose();
    co_await Seconds(1);
  }
  co_await EndOfFrame();
  for (const Ref<Atlas>& atlas : atlases) atlas->Take(*Capture, element->AtomicNumber);
}

Routine PhotoBooth::TakePhotos() {
  co_await Seconds(1);
  // Walks through a copy, since the loop stays open over many frames and the list could change
  // meanwhile.
  for (const Ref<BlobDescription>& element :
       std::vector<Ref<BlobDescription>>(ElementList::Instance()->All()))
    co_await TakePhoto(element, true);
  SaveAll();
}

void PhotoBooth::OnGui() {
  const std::string typed = Gui::TextField(currentElement_);
  // The field returns its text on each call, so the blob is changed only when the text differs.
  if (typed != currentElement_) {
    currentElement_ = typed;
    BlobController::Instance()->ChangeBlobDescription(typed, false);
  }
  Gui::Label("Number: " + std::to_string(BlobController::Instance()->MainDescription->AtomicNumber));
  if (Gui::Button("Take photos")) StartRoutine(TakePhotos());
  if (Gui::Button("Take photo")) {
    // Takes the blob at once, just as it stands, and saves straight away.
    for (const Ref<Atlas>& atlas : atlases)
      atlas->Take(*Capture, BlobController::Instance()->MainDescription->AtomicNumber);
    SaveAll();
  }
}

}  // namespace Periodo
