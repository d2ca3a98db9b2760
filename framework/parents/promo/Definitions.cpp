/*
 * Decides whether a promotion may be shown and which one it is, and keeps the outcome of A/B draws
 * in the preferences. The rules set a stored flag that IsAllowed() only reads, so CheckRules() or
 * RunCheckRules() has to run first. A definition with variants draws one when Shown() is first
 * called and saves that variant's analytics context under its own key, which is how later sessions
 * find it again.
 */
#include "framework/parents/promo/Definitions.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelProductPromo {

// --- Rules

bool IProductPromoDefinition::CheckRules() {
  // Stops at the first rule that refuses, so the rules after it aren't evaluated. Null entries
  // pass, and an empty list allows the promotion.
  m_IsAllowed = std::all_of(m_Rules.begin(), m_Rules.end(), [](const Ref<IProductPromoRule>& rule) {
    if (rule) rule->EvaluateNow();
    return !rule || rule->IsAllowed();
  });
  return m_IsAllowed;
}
Routine IProductPromoDefinition::RunCheckRules() {
  bool isAllowed = true;
  for (const Ref<IProductPromoRule>& rule : m_Rules) {
    if (!rule || !isAllowed) continue;
    co_await rule->Evaluate();
    isAllowed = rule->IsAllowed();
  }
  // Written only at the end, so IsAllowed() still gives the previous result while the rules are
  // awaited.
  m_IsAllowed = isAllowed;
}

void ProductPromoDefinition::Fields(FieldVisitor& f) {
  f("m_AnalyticsContext", AnalyticsContext), f("m_Scene", NavigateToScene);
  f("m_ButtonPrefab", ButtonPrefab), f("m_UseCanvasSafeArea", UseCanvasSafeArea);
  f("m_LocalizedStringReference", m_LocalizedStringReference);
  IProductPromoDefinition::Fields(f);
}

void ProductPromoDefinition::InitializeLocalization() {
  using MirelLocalization::LocalizationUtil;
  LocalizationUtil::AddLocalizedStringReference(m_LocalizedStringReference, LocalizationUtil::Default);
}

// --- Variants

void ProductPromoABDefinition::Fields(FieldVisitor& f) {
  f("m_ABKey", m_ABKey), f("m_ProductPromoDefinitions", m_ProductPromoDefinitions);
  IProductPromoDefinition::Fields(f);
}

const ProductPromoDefinition* ProductPromoABDefinition::Shown() {
  // Once chosen, the variant stays for the life of this object and the preferences aren't read
  // again. Without variants the result is null.
  if (m_ProductPromoDefinition || m_ProductPromoDefinitions.empty()) return m_ProductPromoDefinition.Get();
  Log::Info("[Product Promo][AB] Selecting Product Promo");
  ProductPromoABPrefs::SavedABTestData data = ProductPromoABPrefs::GetABTestData(m_ABKey);
  auto find = [&] {
    return std::find_if(
        m_ProductPromoDefinitions.begin(), m_ProductPromoDefinitions.end(),
        [&](const auto& variant) { return variant->AnalyticsContext == data.ChosenABTestAnalyticContext; });
  };
  // A saved context that matches no variant is drawn anew: with variants A and B and a saved C,
  // one of A and B replaces C.
  if (data.ChosenABTestAnalyticContext.empty() || find() == m_ProductPromoDefinitions.end()) {
    int drawn = Random::Range(0, static_cast<int>(m_ProductPromoDefinitions.size()));
    data.ChosenABTestAnalyticContext = m_ProductPromoDefinitions[drawn]->AnalyticsContext;
    ProductPromoABPrefs::UpdateABTestData(data);
  }
  Log::Info("[Product Promo][AB] Searching for (" + data.ChosenABTestAnalyticContext + ")");
  // The search refers to data rather than a copy, so it sees a context that was drawn just above.
  return (m_ProductPromoDefinition = *find()).Get();
}

void ProductPromoABDefinition::InitializeLocalization() {
  for (const auto& variant : m_ProductPromoDefinitions) variant->InitializeLocalization();
}

void ProductPromoABDefinition::AddToBuildInfo(ProductPromoBuildInfo& buildInfo) const {
  for (const auto& variant : m_ProductPromoDefinitions) variant->AddToBuildInfo(buildInfo);
}

// Text that can't be parsed counts as no draws at all, after a warning.
ProductPromoABPrefs::SavedABTests ProductPromoABPrefs::Load() try {
  std::string text = Preferences::GetString(ABTestingKey);
  return text.empty() ? SavedABTests() : JsonConvert::DeserializeObject<SavedABTests>(text);
} catch (const std::exception& error) {
  Log::Warning(std::string("[Product Promo][AB] The draws can't be read: ") + error.what());
  return {};
}
void ProductPromoABPrefs::Save(const SavedABTests& tests) {
  Preferences::SetString(ABTestingKey, JsonConvert::SerializeObject(tests));
  Preferences::Save();
}

ProductPromoABPrefs::SavedABTestData ProductPromoABPrefs::GetABTestData(const std::string& uniqueKey) {
  SavedABTests tests = Load();
  for (const SavedABTestData& data : tests.ABTestData)
    if (data.UniqueKey == uniqueKey) return data;
  // An unknown key comes back filled in but with an empty context, which Shown() takes as not
  // drawn yet.
  return {uniqueKey, ""};
}
void ProductPromoABPrefs::RemoveABTest(const std::string& uniqueKey) {
  SavedABTests tests = Load();
  if (std::erase_if(tests.ABTestData, [&](const auto& data) { return data.UniqueKey == uniqueKey; }))
    Save(tests);
}
void ProductPromoABPrefs::UpdateABTestData(const SavedABTestData& data) {
  // Keeps one entry for each key. It must come before Load(), because it saves a list of its own;
  // a list loaded earlier would bring the old entry back.
  RemoveABTest(data.UniqueKey);
  SavedABTests tests = Load();
  tests.ABTestData.push_back(data);
  Save(tests);
}

// --- Settings

Ref<ProductPromoSettings> ProductPromoSettings::Instance() {
  auto options = MirelPlatform::PlatformUtil::GetSettings<ProductPromoOptions>();
  if (!options || !options->Settings) return nullptr;
  options->Settings->InitializeLocalization();
  return options->Settings;
}
void ProductPromoSettings::InitializeLocalization() {
  // The flag is set before the work starts, so further calls of Instance() add no text twice.
  if (std::exchange(m_HasTexts, true)) return;
  Log::Info("[Product Promo] Initializing localized string references.");
  for (const Ref<IProductPromoDefinition>& definition : ProductPromoDefinitions)
    if (definition) definition->InitializeLocalization();
}
ProductPromoBuildInfo ProductPromoSettings::CollectBuildInfo() const {
  ProductPromoBuildInfo info;
  for (const Ref<IProductPromoDefinition>& definition : ProductPromoDefinitions)
    if (definition) definition->AddToBuildInfo(info);
  return info;
}

}  // namespace MirelProductPromo
