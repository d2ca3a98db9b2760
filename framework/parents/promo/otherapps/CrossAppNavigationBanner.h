#pragma once
// The home menu's invitation to the makers' other apps: the picture of one of them, which opens the panel.
#include "engine/ui/Image.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationProduct.h"

namespace MirelCrossAppNavigation {

class CrossAppNavigationIcon : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int SelectedIconIndex = 0;
  bool IsValid() const;  // offered here, and not this app
  engine::Ref<engine::Sprite> SelectedIconSprite() const;
  std::string IconAppName() const;  // for events

 private:
  std::vector<engine::Ref<engine::Sprite>> m_IconsVariations;
  StoreBundlesAppName m_IconAppName = StoreBundlesAppName::Unknown;
  std::string m_ProductLine;
};

class CrossAppNavigationBannerIconRandomizer : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<CrossAppNavigationIcon> GetNextCrossAppNavigationIcon() const;  // none: there is none to offer

 private:
  std::vector<engine::Ref<CrossAppNavigationIcon>> m_CrossAppNavigationIcons;
};

class CrossAppNavigationBannerController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Show();
  void Hide();
  void SetVisibleState(bool visible) { m_ContentContainer->SetActive(visible); }

 private:
  void OpenCrossAppNavigationPanel();
  engine::Ref<CrossAppNavigationBannerIconRandomizer> m_BannerIconRandomizer;
  engine::Ref<engine::SceneObject> m_ContentContainer;
  engine::Ref<engine::Button> m_CrossAppNavigationButton;
  engine::Ref<engine::Image> m_CrossAppNavigationImage;
  engine::Ref<CrossAppNavigationIcon> m_CurrentRandomizedIcon;
};

}  // namespace MirelCrossAppNavigation
