#pragma once
// What decides by itself whether an element of the parents' area is shown.
#include <optional>
#include <string>
#include <vector>

#include "framework/delivery/platform/Platform.h"
#include "framework/parents/area/ParentsAreaConfig.h"

namespace MirelParentsArea {

enum class EvaluationCondition { SavedValue, KeyExists, KeyDoesNotExist };
enum class EvaluationPassResult { FeatureEnabled, FeatureDisabled };
enum class ErrorResult { FeatureDisabled, FeatureEnabled };

// By a stored preference: 1 or 0, or the words true and false.
class BooleanPlayerPrefsFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsEnabled() const override;

 private:
  std::optional<bool> ReadSavedValue() const;
  std::string m_PlayerPrefsKey;
  EvaluationCondition m_EvaluationCondition = EvaluationCondition::SavedValue;
  EvaluationPassResult m_EvaluationPassResult = EvaluationPassResult::FeatureEnabled;
  ErrorResult m_ErrorResult = ErrorResult::FeatureDisabled;
};

// Within two dates, here. Without the first it never is; without the last it stays.
class DateRestrictionFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_StartDate", m_StartDate), f("m_LastDate", m_LastDate);
  }
  bool IsEnabled() const override;

 private:
  std::string m_StartDate, m_LastDate;
};

class PlatformFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_SupportedPlatforms", m_SupportedPlatforms); }
  bool IsEnabled() const override;

 private:
  std::vector<MirelPlatform::Platform> m_SupportedPlatforms;
};

// Until a parent has been to the page for reviews.
class ReviewUsFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  bool IsEnabled() const override;
};

}  // namespace MirelParentsArea
