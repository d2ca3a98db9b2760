/*
 * Shows the gallery's photos in pages of cells and hands the chosen one to whoever asked.
 * SelectImage keeps the handler, lists the files and shows the first page; Tick then sorts each
 * released touch into a swipe or a tap. Closing and picking both shut the album first and then
 * call the handler, which is held as a bare pointer and must live until then.
 */
#include "modules/Jiggum/photo/ImagePicker.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/render/ImageFile.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/photo/TextureBlitter.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr size_t kMostPhotos = 60;
static constexpr float kCell = 2.6f, kSwipe = 1;
static constexpr int64_t kLargestFile = 64'000'000;  // pixels; a small file can claim to hold many more

void NativeImagePicker::Fields(FieldVisitor& f) {
  f("m_Cells", m_Cells), f("m_Left", m_Left), f("m_Right", m_Right), f("m_Close", m_Close),
      f("m_Empty", m_Empty), f("closePositioner", closePositioner);
}

void NativeImagePicker::Setup() {
  // The condition lets the receiver take touches just while the album is open, so a hidden one
  // doesn't swallow them.
  touchReceiver_ = std::make_shared<TouchReceiver>(
      GUI_OVERLAY_FRONT, TouchReceiver::TouchCondition(this, &NativeImagePicker::IsOpen));
  pan_ = std::make_unique<PanGesture>(touchReceiver_);
}

static bool IsImage(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::string head(128 << 10, 0);  // cameras write much before the size
  in.read(head.data(), static_cast<std::streamsize>(head.size()));
  const auto [width, height] = ImageHeader::GetDimensions(head);
  // Multiplied in 64 bits, since a header may claim 50000 by 50000 pixels, more than an int can
  // hold.
  return width > 0 && int64_t{width} * height <= kLargestFile;
}

void NativeImagePicker::SelectImage(ImagePickingHandler& handler) {
  currentHandler_ = &handler;
  files_.clear();
  // With an error code a missing folder gives an empty list instead of an exception.
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(Application::Where().gallery, none))
    if (IsImage(entry.path())) files_.push_back(entry.path());
  // Sorting through reverse iterators puts the highest path first, and it must come before the cut
  // so that those at the front are kept. The newest lead as long as the names ascend with time.
  std::sort(files_.rbegin(), files_.rend());
  if (files_.size() > kMostPhotos) files_.resize(kMostPhotos);
  page_ = 0;
  Owner().SetActive(true);
  closePositioner.Place(*m_Close);
  m_Empty->SetActive(files_.empty());
  ShowPage();
}

void NativeImagePicker::Close() {
  Owner().SetActive(false);
  // The sprites are let go so that a closed album doesn't hold on to a page of textures.
  for (const Ref<SpriteRenderer>& cell : m_Cells) cell->SetSprite(nullptr);
}

// The large one is gone at once: a page of them would need gigabytes.
static Ref<Texture> Smaller(const std::string& file) {
  constexpr int kMost = NativeImagePicker::kMostPixels;
  int width = 0, height = 0;
  ImageFile::ReadSize(file, width, height);
  const int side = std::max(width, height);
  if (side <= kMost) return Texture::FromBytes(file);
  // The longer side becomes 512 and the other keeps the proportion: 4000 by 3000 turns into 512 by
  // 384. The lower limit of 1 keeps a very narrow picture from ending up with no pixels across.
  const Ref<Texture> small =
      MakeAsset<Texture>(std::max(1, width * kMost / side), std::max(1, height * kMost / side));
  TextureBlitter::PointResize(*small, ImageFile::Decode(file, width, height), width, height);
  return small;
}

Ref<Texture> NativeImagePicker::LoadImage(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream bytes;
  try {
    // An empty file fails here too, because inserting no characters sets the stream's fail bit.
    if (in && bytes << in.rdbuf()) return Smaller(bytes.str());
  } catch (const std::runtime_error& problem) {
    Log::Warning("[Jiggum] " + file + ": " + problem.what());
  }
  Log::Error("Failed to load the image.");
  return nullptr;
}

int NativeImagePicker::PageCount() const {
  // Rounds up: 7 files in 6 cells make 2 pages. An empty gallery still counts as one page; there
  // must be at least one cell.
  return std::max(1, static_cast<int>((files_.size() + m_Cells.size() - 1) / m_Cells.size()));
}

void NativeImagePicker::ShowPage() {
  for (size_t i = 0; i < m_Cells.size(); ++i) {
    const size_t index = static_cast<size_t>(page_) * m_Cells.size() + i;
    const Ref<Texture> photo = index < files_.size() ? LoadImage(files_[index]) : nullptr;
    const float side = photo ? static_cast<float>(std::max(photo->Width(), photo->Height())) : 1;
    // Dividing by kCell makes the longer side span 2.6 units, whatever the photo's size.
    m_Cells[i]->SetSprite(photo ? MakeAsset<Sprite>(photo, Rect(), Vector2(0.5f, 0.5f), side / kCell)
                                : nullptr);
    // A file that can't be read leaves a gap, and its hidden cell takes no taps; the others keep
    // their index.
    m_Cells[i]->Owner().SetActive(photo != nullptr);
  }
  m_Left->SetActive(page_ > 0);
  m_Right->SetActive(page_ + 1 < PageCount());
}

void NativeImagePicker::Tick() {
  if (!Owner().IsActive() || !pan_->PullReleased()) return;
  const Vector2 start = GUICamera::PointAt(pan_->PullRawPanStartPositions()),
                end = GUICamera::PointAt(pan_->PullRawPanPositions());
  // Dragging to the left brings the next page, as if the paper were pulled along.
  const int turn = end.x < start.x ? 1 : -1;
  if (std::abs(end.x - start.x) < kSwipe) return OnTap(end);
  if (page_ + turn < 0 || page_ + turn >= PageCount()) return;
  page_ += turn;
  ShowPage();
}

static bool IsOn(const Ref<SceneObject>& object, Vector2 point) {
  return object->IsActive() && RectOf(TotalBounds(*object)).Contains(point);
}

void NativeImagePicker::OnTap(Vector2 point) {
  if (IsOn(m_Close, point) || files_.empty()) {
    Hub::Play(&Hub::BackButton);
    // Closed before the handler hears of it; in the other order, a handler that opened the album
    // again at once would see it shut.
    Close();
    return currentHandler_->OnImageLoadCancelled();
  }
  // No range check is needed: ShowPage hides the arrow that would lead too far, and IsOn refuses
  // hidden objects.
  if (IsOn(m_Left, point) || IsOn(m_Right, point)) {
    page_ += IsOn(m_Right, point) ? 1 : -1;
    return ShowPage();
  }
  for (size_t i = 0; i < m_Cells.size(); ++i)
    if (m_Cells[i]->Owner().IsActive() && RectOf(m_Cells[i]->WorldBounds()).Contains(point))
      return Pick(static_cast<size_t>(page_) * m_Cells.size() + i);
}

void NativeImagePicker::Pick(size_t index) {
  Hub::Play(&Hub::SelectItemInInventory);
  // Read anew from the file, which may have gone since the page was shown; the handler is then
  // told of a cancellation.
  const Ref<Texture> photo = LoadImage(files_.at(index));
  Close();
  if (photo)
    currentHandler_->OnImageLoaded(photo);
  else
    currentHandler_->OnImageLoadCancelled();
}

}  // namespace Jiggum
