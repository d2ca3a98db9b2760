#pragma once
// Keeps the things that were asked for last, up to a number.
#include <list>
#include <map>
#include <vector>

namespace Toolkit {

template <class K, class V>
class LRUCache {
 public:
  explicit LRUCache(size_t capacity) : capacity_(capacity) {}

  // None when it isn't there; else it is the latest now.
  V* Get(const K& key) {
    const auto found = places_.find(key);
    if (found == places_.end()) return nullptr;
    entries_.splice(entries_.end(), entries_, found->second);
    return &found->second->second;
  }
  bool HasKey(const K& key) const { return places_.contains(key); }
  V& Add(const K& key, V value) {
    if (V* known = Get(key)) return *known = std::move(value);
    if (entries_.size() >= capacity_) RemoveFirst();
    entries_.emplace_back(key, std::move(value));
    places_[key] = std::prev(entries_.end());
    return entries_.back().second;
  }
  void RemoveFirst() {  // the one that nobody has asked for the longest
    if (entries_.empty()) return;
    places_.erase(entries_.front().first);
    entries_.pop_front();
  }
  size_t Count() const { return entries_.size(); }
  std::vector<V> AllValuesAsList() const {  // the latest last
    std::vector<V> values;
    for (const auto& entry : entries_) values.push_back(entry.second);
    return values;
  }
  void Clear() {
    entries_.clear();
    places_.clear();
  }

 private:
  size_t capacity_;
  std::list<std::pair<K, V>> entries_;
  std::map<K, typename std::list<std::pair<K, V>>::iterator> places_;
};

}  // namespace Toolkit
