#pragma once
// Pictures to choose from, six to a page: saved worlds, or photos. The first place may be for something new.
// Where the bin is open, a tap warns and a second one removes. A swipe turns the page.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "toolkit/pictures/Popup.h"

namespace engine {
class RawImage;
}

namespace Jiggum {

struct PictureGridCell {
  engine::Ref<Pictures::Popup> place;
  engine::Ref<engine::RawImage> picture;
  engine::Ref<engine::SceneObject> plus, bin;
  void Fields(engine::FieldVisitor& f);
};

class PictureGrid : public engine::Component {
 public:
  static constexpr int kNew = -1;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  engine::Delegate<void(int)> OnChosen;        // a picture by its place in the list, or kNew
  engine::Delegate<void(int, bool)> OnRemove;  // false: it was only the warning
  void Show(const std::vector<std::string>& files);
  void Hide() { Owner().SetActive(false); }

  void ChooseCell(int index);
  void TurnPage(int pages);
  void ToggleDeleteMode();

 private:
  static constexpr int kPicturesPerPage = 6;
  int Count() const { return static_cast<int>(files_.size()) + (m_HasNew ? 1 : 0); }
  int PageCount() const { return (std::max(Count(), 1) + kPicturesPerPage - 1) / kPicturesPerPage; }
  int PictureOf(int cell) const { return page_ * kPicturesPerPage + cell - (m_HasNew ? 1 : 0); }
  void Lay();
  void Swipe();
  static void ShowPicture(PictureGridCell& cell, const std::string& file);

  std::vector<PictureGridCell> m_Cells;
  engine::Ref<engine::SceneObject> m_Left, m_Right, m_BinMark;
  std::vector<engine::Ref<engine::SceneObject>>
      m_Dots;  // a dot a page; a mark within shows the one that is seen
  bool m_HasNew = false;
  std::vector<std::string> files_;
  int page_ = 0, warned_ = -1;  // the cell that would be removed by one more tap
  bool deleteMode_ = false;
  float time_ = 0;
  static constexpr int kNone = -1;
  int finger_ = kNone;
  engine::Vector2 swipeStart_;
  bool hasSwiped_ = false;  // then it is no tap
};

}  // namespace Jiggum
