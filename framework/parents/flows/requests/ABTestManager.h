#pragma once
// A/B tests: the server says which there are and how their cohorts are weighed, each device rolls once a test
// and keeps its roll, and code asks for a test's value by name. The last configuration is kept for starts
// without the internet.
#include <map>
#include <string>
#include <vector>

#include "framework/parents/flows/requests/FlowConfiguration.h"

namespace MirelStore {

enum class CohortId { None, A, B, C, D, NumCohorts };
inline std::span<const engine::EnumName> EnumNames(CohortId) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"A", 1}, {"B", 2}, {"C", 3}, {"D", 4}};
  return names;
}

class ABTest {
 public:
  explicit ABTest(const std::string& name);
  const std::string& Name() const { return m_Configuration.Name; }
  const ABTestConfiguration& Configuration() const { return m_Configuration; }
  static bool IsValid(const ABTestConfiguration& configuration);

  void Apply(const ABTestConfiguration& configuration);
  // A disabled test forgets its roll. The roll outlives new weights: the device keeps its place among them.
  void AssignCohort();
  void SetCohortId(CohortId desiredId);  // for developers: any that has a weight
  CohortId AssignedCohortId() const;
  // Without a cohort the first one's: it is what everybody else has.
  const ABTestCohort& AssignedCohort() const;

 private:
  const ABTestCohort& Cohort(int index) const;
  int TotalWeight() const;
  float Roll() const;
  void SetRoll(float roll);
  void SetAssignedCohortId(CohortId id);
  void ClearStoredValues();
  std::string Key(const char* value) const;
  ABTestConfiguration m_Configuration;
};

class ABTestManager {
 public:
  static ABTestManager& Instance();
  void Init(const std::vector<std::string>& abTestNames);  // all that the app knows
  // The server's answer. It is dropped before Init.
  void Update(const ABTestListConfiguration& configuration);

  // Fallbacks are for tests that the server hasn't named, and for values of another kind.
  std::string Get(const std::string& abTestName, const std::string& fallback) const;
  bool Get(const std::string& abTestName, bool fallback) const;
  int Get(const std::string& abTestName, int fallback) const;
  float Get(const std::string& abTestName, float fallback) const;
  std::string Get(const std::string& abTestName, const char* fallback) const {
    return Get(abTestName, std::string(fallback));
  }

  ABTest* Find(const std::string& name);
  const ABTest* Find(const std::string& name) const;
  const std::vector<std::string>& ABTestNames() const { return m_ABTestNames; }

 private:
  void Apply(const ABTestListConfiguration& configuration);
  void SaveCache() const;
  void TrackCohorts() const;
  std::vector<ABTest> m_ABTests;
  std::vector<std::string> m_ABTestNames;
  bool m_Initialized = false;
};

}  // namespace MirelStore
