/*
 * Answers whether a feature is on, by a stored preference, a date range, the active platform or an
 * earlier tap on the review button. Nothing is cached, so the answer can change from one call of
 * IsEnabled to the next.
 */
#include "framework/parents/area/FeatureFlags.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/parents/area/toys/ContentModel.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelParentsArea {

// --- A preference

static void Warn(const std::string& text) { Log::Warning("[BooleanPlayerPrefsFeatureFlag] " + text); }

void BooleanPlayerPrefsFeatureFlag::Fields(FieldVisitor& f) {
  f("m_PlayerPrefsKey", m_PlayerPrefsKey);
  f("m_EvaluationCondition", m_EvaluationCondition);
  f("m_EvaluationPassResult", m_EvaluationPassResult);
  f("m_ErrorResult", m_ErrorResult);
}

bool BooleanPlayerPrefsFeatureFlag::IsEnabled() const {
  // Stays empty when the test can't be made. That is not a failed test: it leads to m_ErrorResult.
  std::optional<bool> passed;
  // The last branch serves both key tests with one comparison. Under KeyExists a present key
  // passes (true == true); under the other condition an absent one does (false == false).
  if (m_PlayerPrefsKey.empty())
    Warn("Player Prefs Key SerializeField is empty.");
  else if (m_EvaluationCondition == EvaluationCondition::SavedValue)
    passed = ReadSavedValue();
  else
    passed = Preferences::Has(m_PlayerPrefsKey) == (m_EvaluationCondition == EvaluationCondition::KeyExists);
  if (!passed) return m_ErrorResult == ErrorResult::FeatureEnabled;
  // When a pass is meant to switch the feature off, the outcome is turned round: a failed test
  // gives false == false, so the feature is on.
  return *passed == (m_EvaluationPassResult == EvaluationPassResult::FeatureEnabled);
}

std::optional<bool> BooleanPlayerPrefsFeatureFlag::ReadSavedValue() const {
  if (!Preferences::Has(m_PlayerPrefsKey)) {
    Warn("No PlayerPrefs Key matching \"" + m_PlayerPrefsKey + "\" found.");
    return {};
  }
  std::string text = Preferences::GetString(m_PlayerPrefsKey);
  // Empty text is taken as a sign that a number was stored. The text "1" is therefore refused
  // further down, while " TRUE " is accepted once trimmed and lowered.
  if (text.empty()) {
    int number = Preferences::GetInt(m_PlayerPrefsKey);
    if (number == 0 || number == 1) return number == 1;
    Warn(Format("Stored value ({0}) is of type integer but cannot be interpreted as a boolean.", number));
    return {};
  }
  text = ToLower(Trim(text));
  if (text == "true" || text == "false") return text == "true";
  Warn("Key Value \"" + text + "\" cannot be interpreted as a boolean.");
  return {};
}

// --- Date, platform, reviews

bool DateRestrictionFeatureFlag::IsEnabled() const {
  // Takes the place of a date that can't be parsed. As the start it keeps the flag off; as the
  // last date it sets no limit. Both dates themselves lie within the range.
  constexpr int64_t kNever = std::numeric_limits<int64_t>::max();
  int64_t now = DateTimeUtil::Now();
  return now >= DateTimeUtil::TryParse(m_StartDate).value_or(kNever) &&
         now <= DateTimeUtil::TryParse(m_LastDate).value_or(kNever);
}

// With an empty list the feature is off everywhere.
bool PlatformFeatureFlag::IsEnabled() const {
  return std::find(m_SupportedPlatforms.begin(), m_SupportedPlatforms.end(),
                   MirelPlatform::PlatformUtil::ActivePlatform) != m_SupportedPlatforms.end();
}

bool ReviewUsFeatureFlag::IsEnabled() const {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  // The click in ReviewUsButtonDataProvider writes 1 under the same key. Both must keep using the
  // model's key, or the request would not go away.
  return model && Preferences::GetInt(model->HasShownReviewUsKey()) == 0;
}

}  // namespace MirelParentsArea
