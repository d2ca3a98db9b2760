#pragma once
// A flip-book that a puppet acts. Content holds only who moves and how: each frame is drawn when it is first
// shown, and those of the flip-books that nobody has looked at for longest are forgotten.
#include "toolkit/pictures/flipbooks/puppet/PuppetPainter.h"

namespace Toolkit {

class PuppetBook {
 public:
  static constexpr int kMostFrames = 1200;  // of all flip-books together: some 30 MB
  PuppetBook() = default;
  PuppetBook(const PuppetBook&) = delete;
  ~PuppetBook() { Forget(); }
  void Fields(engine::FieldVisitor& f);
  bool Open();  // once the fields are known; false without a puppet or a motion
  float Duration() const { return duration_; }
  int FrameCount() const { return static_cast<int>(frames_.size()); }
  engine::Ref<engine::Mesh> Frame(int index) const;
  engine::Ref<MirelEngine::MeshAudioAsset> Sounds() const;   // none: it makes none
  std::vector<engine::Vector2> LitOutline(int index) const;  // what the light of its torch falls on

 private:
  void MakeRoom() const;
  void Forget() const;
  void DrawFriend(float share, engine::Mesh& mesh) const;
  void DrawMount(float share, engine::Mesh& mesh) const;
  void DrawCover(float share, engine::Mesh& mesh) const;
  void Draw(const Puppet& puppet, float share, engine::Vector2 at, engine::Mesh& mesh) const;
  engine::Ref<Puppet> m_Puppet;
  engine::Ref<PuppetMotion> m_Motion;
  engine::Ref<PuppetMotion> m_Mood;  // laid over the motion
  engine::Ref<Puppet> m_Mount;       // what it rides, rocking with it
  engine::Ref<Puppet> m_Cover;       // what lies over it, rising with its breath
  PuppetLayer m_Layer = PuppetLayer::kAll;
  bool m_FacesLeft = false;
  float duration_ = 0;
  mutable std::vector<engine::Ref<engine::Mesh>> frames_;
  mutable int drawn_ = 0;
  static inline int allDrawn_ = 0;
  static inline std::vector<const PuppetBook*> shown_;  // those with frames; the last one was shown last
};

// The same as the asset that a toy's animators play.
template <class Asset>
class PuppetAnimationOf : public Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    Asset::Fields(f);
    book_.Fields(f);
  }
  void OnLoaded() override {
    if (!book_.Open()) return;
    this->Duration = book_.Duration();
    if (auto sounds = book_.Sounds()) this->Audio = sounds;
    // All frames are about as large as the first.
    this->m_Bounds = this->m_Crop = FrameMesh(0)->GetBounds();
    this->m_Crop.center.z = this->m_Crop.extents.z = 0;
  }
  int FrameCount() const override { return book_.FrameCount(); }
  engine::Ref<engine::Mesh> FrameMesh(int index) const override { return book_.Frame(index); }

 protected:
  PuppetBook book_;
};

using PuppetAnimation = PuppetAnimationOf<MirelEngine::MeshAnimationAsset>;

}  // namespace Toolkit
