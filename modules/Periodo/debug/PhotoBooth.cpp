/*
 * Photographs the blob as one element after another, into tiles of shared atlas pictures and into
 * one large file per element. PhotoBooth drives it from a key and on-screen buttons: it changes
 * the one blob, may have a random pose picked, then asks FrameCapture for a texture per size
 * needed. The papers mend the edges, copy the texture into their own picture and write that as
 * PNG. Blob and camera are shared, so photos have to be taken one after another.
 */
#include "modules/Periodo/debug/PhotoBooth.h"

#include "engine/animation/Animation.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Files.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/elements/ElementList.h"

using namespace engine;

namespace Periodo {

// --- Pictures

void FrameCapture::OnStart() {
  if (!Camera) Log::Warning("no camera on QV Frame Capture, no capturing will occur");
}

// The camera keeps its x and y but stays at the new distance; its former target is put back. For a
// 256 tile the film is 512 wide and the crop runs from 128 to 384. Starting at width / zoomScale
// centres the crop because zoomScale is 2; another factor needs another offset.
Ref<Texture> FrameCapture::DoCapture(int width, int height, float cameraDistance) const {
  const Vector3 at = Camera->Owner().Position();
  Camera->Owner().SetPosition({at.x, at.y, cameraDistance});
  Ref<RenderTexture> film = MakeAsset<RenderTexture>(width * zoomScale, height * zoomScale);
  const Ref<RenderTexture> before = Camera->Target();
  Camera->SetTarget(film);
  Camera->Render();
  Camera->SetTarget(before);
  Ref<Texture> photo = MakeAsset<Texture>(width, height);
  const Rect middle(static_cast<float>(width / zoomScale), static_cast<float>(height / zoomScale),
                    static_cast<float>(width), static_cast<float>(height));
  film->ReadInto(*photo, middle, 0, 0);
  return photo;
}

void PhotoPaper::Fields(FieldVisitor& f) {
  f("CameraDistance", CameraDistance), f("Size", Size), f("AlphaMultiplier", AlphaMultiplier);
}

// Starting from the saved file keeps the tiles of earlier runs; without one the paper is a new
// texture.
void PhotoPaper::OnCreate() {
  const std::optional<std::string> old = Files::Read(Folder() + OwnerName() + ".png");
  texture_ = old ? Texture::FromBytes(*old) : MakeAsset<Texture>(Size, Size);
}

// What is half seen was mixed with the nothing behind it: it takes the colour of what is solid beside it.
static void Develop(Texture& photo) {
  // A squared distance must be below 18 to count, so the corners at 3, 3 are out of reach. A solid
  // pixel at 2, 1 (5) beats one at 3, 0 (9); with none in reach the pixel keeps its colour.
  static constexpr int kReach = 3, kSolid = 250;
  const std::vector<Color32> taken = photo.Pixels();
  for (int y = 0; y < photo.Height(); ++y)
    for (int x = 0; x < photo.Width(); ++x) {
      Color32 pixel = photo.Pixel(x, y);
      if (pixel.a == 0 || pixel.a > kSolid) continue;
      int nearest = 2 * kReach * kReach;
      for (int dy = -kReach; dy <= kReach; ++dy)
        for (int dx = -kReach; dx <= kReach; ++dx) {
          const int far = dx * dx + dy * dy, ax = x + dx, ay = y + dy;
          if (far >= nearest || ax < 0 || ay < 0 || ax >= photo.Width() || ay >= photo.Height()) continue;
          const Color32 beside = taken[static_cast<size_t>(ay * photo.Width() + ax)];
          if (beside.a <= kSolid) continue;
          nearest = far;
          pixel = {beside.r, beside.g, beside.b, pixel.a};
        }
      photo.SetPixel(x, y, pixel);
    }
}

void PhotoPaper::Add(int left, int bottom, Texture& photo) {
  // This has to come before the alpha is raised: with a multiplier of 3 an alpha of 84 becomes
  // 252, which would pass for solid.
  Develop(photo);
  for (Color32& pixel : photo.EditPixels())
    pixel.a = static_cast<uint8_t>(std::min(255.0f, static_cast<float>(pixel.a) * AlphaMultiplier));
  texture_->SetPixels(left, bottom, photo.Width(), photo.Height(), photo.Pixels().data());
  isDirty_ = true;
}

void PhotoPaper::SaveAs(const std::string& name) const {
  // A paper that got no photo leaves its file untouched, such as an atlas for other elements.
  if (!isDirty_) return;
  Log::Info("Save " + (Folder() + name));
  Files::Write(Folder() + name + ".png", texture_->EncodePng());
}

void Atlas::Fields(FieldVisitor& f) {
  PhotoPaper::Fields(f);
  f("Number", Number);
}

// --- Poses

void PoseRandomizer::RandomizeBlobPose(const std::vector<std::string>& animationClipNames) {
  const std::string name =
      animationClipNames[static_cast<size_t>(Random::Range(0, static_cast<int>(animationClipNames.size())))];
  Ref<BlobFaceController> face = BlobFaceController::Instance();
  if (Ref<AnimationState> clip = face->ItsAnimation()->State(name)) {
    // Keeps away from both ends of the clip: one of 2 seconds is stopped between 0.4 and 1.6.
    const float time = Random::Range(0.2f, 0.8f) * clip->Length();
    face->ForcePlayAnimationAtTime(name, time);
    Log::Info("forcing animation to " + name + " at " + std::to_string(time));
  }
  SceneObject& camera = engine::Camera::Main()->Owner();
  // Clears the last tilt first, or tilts would add up from photo to photo. About one pose in four
  // is tilted again.
  camera.SetLocalRotation({});
  if (Random::Range(0, 4) == 0) camera.Rotate({0, 0, Random::Range(0, 2) ? 3.0f : -3.0f});
}

// --- The booth

void PhotoBooth::Fields(FieldVisitor& f) {
  f("ObjectsToRemove", ObjectsToRemove), f("TakePhotoKey", TakePhotoKey), f("atlases", atlases);
  f("HighResPicture", HighResPicture), f("FrameCapture", Camera), f("NumAtlasDivisions", NumAtlasDivisions);
}

void PhotoBooth::OnStart() {
  StartGui();
  ReadClipNames();
}

void PhotoBooth::ReadClipNames() {
  animationClipNames_.clear();
  for (const Ref<AnimationState>& state : BlobFaceController::Instance()->ItsAnimation()->States())
    animationClipNames_.push_back(state->Name());
}

void PhotoBooth::OnFrame() {
  if (!currentAnimationClip_.empty())
    BlobFaceController::Instance()->ForcePlayAnimationAtTime(currentAnimationClip_, animationTime_);
  if (Input::KeyWentDown(static_cast<Key>(TakePhotoKey)))
    StartRoutine(TakePhoto(BlobController::Instance()->MainDescription, true, false));
}

bool PhotoBooth::ChangeBlob(const std::string& symbol) {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob->ChangeBlobDescription(symbol, false)) return false;
  currentAtomicNumber_ = blob->MainDescription->AtomicNumber;
  currentElement_ = blob->MainDescription->Name();
  for (const Ref<SceneObject>& original : ObjectsToRemove)
    for (SceneObject* child : std::vector<SceneObject*>(blob->Owner().Children()))
      if (child->Name() == original->Name() + "(Clone)") Destroy(child);
  return true;
}

Routine PhotoBooth::TakePhoto(Ref<BlobDescription> element, bool save, bool randomizePose) {
  Log::Info("Taking photo of: " + element->Name() + " " + std::to_string(element->AtomicNumber));
  // If the element is already shown, the change, the random pose and the one-second wait are
  // skipped. Otherwise the clip names are read again first, because the pose is drawn from them.
  if (!(BlobController::Instance()->MainDescription == element)) {
    ChangeBlob(element->Name());
    ReadClipNames();
    if (randomizePose) {
      co_await EndOfFrame();
      PoseRandomizer::Instance()->RandomizeBlobPose(animationClipNames_);
    }
    co_await Seconds(1);
  }
  co_await EndOfFrame();
  Capture(*element);
  if (save) SaveAtlases();
}

void PhotoBooth::Capture(const BlobDescription& element) {
  // Atlas numbers start at 0. Element 79 has index 78: with 64 tiles per atlas that is atlas 1,
  // place 14. Tiles are 2048 / 8 = 256 wide, so column 6, row 1 begins at 1536, 256.
  const int numTexturesInAtlas = NumAtlasDivisions * NumAtlasDivisions, index = element.AtomicNumber - 1;
  for (const Ref<Atlas>& atlas : atlases) {
    if (index / numTexturesInAtlas != atlas->Number) continue;
    const int tile = atlas->Size / NumAtlasDivisions, place = index % numTexturesInAtlas;
    Ref<Texture> photo = Camera->DoCapture(tile, tile, atlas->CameraDistance);
    atlas->AddTexture(place % NumAtlasDivisions * tile, place / NumAtlasDivisions * tile, *photo);
  }
  Ref<Texture> photo =
      Camera->DoCapture(HighResPicture->Size, HighResPicture->Size, HighResPicture->CameraDistance);
  // One paper serves all the elements and is covered completely by the next photo, so it is
  // written out here, whatever TakePhoto's save says.
  HighResPicture->AddTexture(*photo);
  HighResPicture->Save(element.Name());
}

void PhotoBooth::SaveAtlases() const {
  for (const Ref<Atlas>& atlas : atlases) atlas->Save();
}

Routine PhotoBooth::TakePhotos() {
  const std::vector<Ref<BlobDescription>> all = ElementList::Instance()->All();
  // Waiting for each photo keeps the elements from changing the one blob under each other.
  for (const Ref<BlobDescription>& element : all) co_await TakePhoto(element, false, true);
  SaveAtlases();
}

void PhotoBooth::OnGui() {
  const std::string typed = Gui::TextField(currentElement_, {.height = 20});
  // ChangeBlob sets the name itself when it succeeds. Otherwise the typed text is kept, or the
  // field would jump back before a longer name is complete.
  if (typed != currentElement_ && !ChangeBlob(typed)) currentElement_ = typed;
  Gui::Label("Number: " + std::to_string(currentAtomicNumber_));
  if (Gui::Button("Take photos")) StartRoutine(TakePhotos());
  if (Gui::Button("Take photo"))
    StartRoutine(TakePhoto(BlobController::Instance()->MainDescription, true, false));
  Gui::Space(10);
  for (const std::string& clip : animationClipNames_)
    if (Gui::Button(clip)) currentAnimationClip_ = clip;
  if (currentAnimationClip_.empty()) return;
  const Ref<AnimationState> chosen =
      BlobFaceController::Instance()->ItsAnimation()->State(currentAnimationClip_);
  animationTime_ = Gui::Slider(animationTime_, 0, chosen->Length());
}

}  // namespace Periodo
