#pragma once
// Routines under string keys: one piece of work a key at a time, to be asked about, waited for and stopped.
#include <map>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace MirelUtils {

class CoroutineHelper {
 public:
  // Everything runs on the host. Its owner stops all when it is torn down.
  explicit CoroutineHelper(engine::Component* host) : m_Behaviour(host) {}

  bool IsRunningCoroutine(const std::string& key) const { return m_Dictionary.contains(key); }
  // Starts the routine unless work under the key is running; then it is dropped. Either way gives a routine
  // that ends with the key's work, for co_await.
  engine::Routine StartCoroutine(const std::string& key, engine::Routine routine);
  // Side by side; the key's work ends when all of them have ended.
  engine::Routine StartCoroutine(const std::string& key, std::vector<engine::Routine> routines);
  engine::Routine WaitForCoroutine(const std::string& key);  // none when no work is running
  void StopCoroutine(const std::string& key);
  void StopAllCoroutines();
  void StopAllCoroutinesExcept(const std::string& key);

 private:
  engine::Routine Run(const std::string& key, engine::Routine routine);
  engine::Routine RunThenRemoveKey(std::string key, engine::Routine routine);
  engine::Routine RunAll(std::string key, std::vector<engine::Routine> routines);
  engine::Routine WaitForKey(std::string key);

  engine::Ref<engine::Component> m_Behaviour;
  std::map<std::string, std::vector<engine::Routine>> m_Dictionary;
};

}  // namespace MirelUtils
