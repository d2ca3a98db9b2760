#pragma once
// What can be promoted: a button on the title and the scene that it opens, when the rules allow it. The first
// of the settings' definitions that is allowed is shown.
#include "engine/scene/Component.h"
#include "framework/delivery/assets/SceneReference.h"
#include "framework/parents/promo/Rules.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelProductPromo {

struct ProductPromoAnalytics {
  static constexpr const char *Event_ProductPromoIconImpression = "Product Promo Icon Impression",
                              *Event_ProductPromoIconClick = "Product Promo Icon Click",
                              *Event_ProductPromoResults = "Product Promo Results",
                              *Event_ProductPromoTimeSpent = "Product Promo Time Spent";
};

class ProductPromoDefinition;

// For tools that build the app: what promotions need in it.
class ProductPromoBuildInfo {
 public:
  const std::vector<MirelCore::SceneReference>& Scenes() const { return m_Scenes; }
  void AddScene(const MirelCore::SceneReference& scene) { m_Scenes.push_back(scene); }

 private:
  std::vector<MirelCore::SceneReference> m_Scenes;
};

class IProductPromoDefinition : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Rules", m_Rules); }
  bool IsAllowed() const { return m_IsAllowed; }
  bool CheckRules();
  engine::Routine RunCheckRules();                    // takes as many frames as the rules need
  virtual const ProductPromoDefinition* Shown() = 0;  // none when there is nothing to choose from
  virtual void InitializeLocalization() = 0;          // its own texts join the app's
  virtual void AddToBuildInfo(ProductPromoBuildInfo& buildInfo) const = 0;

 private:
  std::vector<engine::Ref<IProductPromoRule>> m_Rules;
  bool m_IsAllowed = false;
};

class ProductPromoDefinition : public IProductPromoDefinition {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const ProductPromoDefinition* Shown() override { return this; }
  std::string AnalyticsContext;
  MirelCore::SceneReference NavigateToScene;
  engine::Ref<engine::SceneObject> ButtonPrefab;
  bool UseCanvasSafeArea = true;
  void InitializeLocalization() override;
  void AddToBuildInfo(ProductPromoBuildInfo& buildInfo) const override {
    buildInfo.AddScene(NavigateToScene);
  }

 private:
  engine::Ref<MirelLocalization::LocalizedStringReference> m_LocalizedStringReference;
};

// Several of which each installation sees one, always the same. Its own rules count, not those of the
// variants.
class ProductPromoABDefinition : public IProductPromoDefinition {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const ProductPromoDefinition* Shown() override;
  void InitializeLocalization() override;
  void AddToBuildInfo(ProductPromoBuildInfo& buildInfo) const override;

 private:
  std::string m_ABKey = "ABKey";
  std::vector<engine::Ref<ProductPromoDefinition>> m_ProductPromoDefinitions;
  engine::Ref<ProductPromoDefinition> m_ProductPromoDefinition;
};

// The draws of all of them.
class ProductPromoABPrefs {
 public:
  static constexpr const char* ABTestingKey = "Mirel.ProductPromo.ProductPromoPrefs.ABTestingKey";
  struct SavedABTestData {
    std::string UniqueKey, ChosenABTestAnalyticContext;
    void Fields(engine::FieldVisitor& f) {
      f("m_UniqueKey", UniqueKey), f("m_ChosenABTestAnalyticContext", ChosenABTestAnalyticContext);
    }
  };
  static SavedABTestData GetABTestData(const std::string& uniqueKey);
  static void UpdateABTestData(const SavedABTestData& data);
  static void RemoveABTest(const std::string& uniqueKey);

 private:
  struct SavedABTests {
    std::vector<SavedABTestData> ABTestData;
    void Fields(engine::FieldVisitor& f) { f("m_ABTestData", ABTestData); }
  };
  static SavedABTests Load();
  static void Save(const SavedABTests& tests);
};

class ProductPromoSettings : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ProductPromoDefinitions", ProductPromoDefinitions); }
  std::vector<engine::Ref<IProductPromoDefinition>> ProductPromoDefinitions;  // the most important one first
  static engine::Ref<ProductPromoSettings> Instance();  // the platform's; none when it has none
  void InitializeLocalization();                        // once; Instance() does it
  ProductPromoBuildInfo CollectBuildInfo() const;

 private:
  bool m_HasTexts = false;
};

// On the platform's settings template.
class ProductPromoOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Settings", Settings); }
  engine::Ref<ProductPromoSettings> Settings;
};

}  // namespace MirelProductPromo
