#pragma once
// Which pairs of colliders touch, and who is told when that begins and ends. Serves both physics worlds.
#include <map>
#include <utility>
#include <vector>

#include "engine/physics2d/ContactHandlers.h"
#include "engine/scene/World.h"

namespace engine {

template <class Collider, class Contact, class ContactHandler, class TriggerHandler>
class TouchingPairs {
 public:
  struct Pair {
    Contact contact;  // as the collider of the lower id sees it
    bool trigger = false, known = false;
    uint32_t step = 0;  // when they touched last
  };

  // Does anybody on these objects want to know?
  static bool Listens(Collider& collider) {
    auto& cache = collider.listening_;
    if (cache.version != ContactHandlerCount::version) {
      cache.version = ContactHandlerCount::version;
      cache.any = false;
      for (SceneObject* object : Receivers(collider))
        for (Component* component : object->Components())
          cache.any |= dynamic_cast<ContactHandler*>(component) || dynamic_cast<TriggerHandler*>(component);
    }
    return cache.any;
  }

  // Reports a pair as touching in this step; `a` has the lower id. New says whether this is its first report.
  Pair& Touch(Collider& a, Collider& b, bool trigger, bool& isNew) {
    Pair& pair = pairs_[{a.InstanceId(), b.InstanceId()}];
    isNew = pair.step != step_;
    if (isNew) {
      pair.step = step_;
      pair.trigger = trigger;
      pair.contact = Contact();
      pair.contact.collider = &a;
      pair.contact.other = &b;
      pair.contact.body = a.AttachedBody();
      pair.contact.otherBody = b.AttachedBody();
    }
    return pair;
  }

  void BeginStep() { ++step_; }

  // Tells everybody what has changed since the last step. The handlers may do what they like.
  void Deliver() {
    std::vector<std::pair<Pair, Change>> told;
    for (auto at = pairs_.begin(); at != pairs_.end();) {
      Pair& pair = at->second;
      bool touches = pair.step == step_;
      if (!touches) pair.contact.count = 0;
      told.emplace_back(pair, !touches ? Change::kEnd : pair.known ? Change::kStay : Change::kBegin);
      pair.known = true;
      at = touches ? std::next(at) : pairs_.erase(at);
    }
    for (auto& [pair, change] : told) Tell(pair, change);
  }

  // A collider goes away: what it touched ends now.
  void Leave(Collider& collider, bool tell) {
    std::vector<Pair> ended;
    for (auto at = pairs_.begin(); at != pairs_.end();) {
      bool own = at->first.first == collider.InstanceId() || at->first.second == collider.InstanceId();
      if (own && at->second.known) ended.push_back(at->second);
      at = own ? pairs_.erase(at) : std::next(at);
    }
    if (!tell) return;
    for (Pair& pair : ended) {
      pair.contact.count = 0;
      Tell(pair, Change::kEnd);
    }
  }

  void Clear() { pairs_.clear(); }
  bool Empty() const { return pairs_.empty(); }

 private:
  enum class Change { kBegin, kStay, kEnd };

  static std::vector<SceneObject*> Receivers(Collider& collider) {
    std::vector<SceneObject*> receivers{&collider.Owner()};
    if (auto* body = collider.AttachedBody(); body && &body->Owner() != receivers[0])
      receivers.push_back(&body->Owner());
    return receivers;
  }

  static void Tell(const Pair& pair, Change change) {
    TellOne(pair.contact, pair.trigger, change);
    TellOne(pair.contact.Turned(), pair.trigger, change);
  }

  static void TellOne(const Contact& contact, bool trigger, Change change) {
    Collider* collider = contact.collider.Get();
    if (!collider || !contact.other || !Listens(*collider)) return;
    for (SceneObject* object : Receivers(*collider)) {
      if (!object->IsActive()) continue;
      if (trigger) {
        for (const Ref<TriggerHandler>& handler : object->template GetAll<TriggerHandler>())
          Guarded(handler, contact, [&](TriggerHandler& h) {
            if (change == Change::kBegin)
              h.OnTriggerEnter(*contact.other);
            else if (change == Change::kStay)
              h.OnTriggerStay(*contact.other);
            else
              h.OnTriggerExit(*contact.other);
          });
      } else {
        for (const Ref<ContactHandler>& handler : object->template GetAll<ContactHandler>())
          Guarded(handler, contact, [&](ContactHandler& h) {
            if (change == Change::kBegin)
              h.OnContactBegin(contact);
            else if (change == Change::kStay)
              h.OnContactStay(contact);
            else
              h.OnContactEnd(contact);
          });
      }
      if (!contact.collider) return;
    }
  }

  // An earlier handler may have destroyed any of them.
  template <class Handler, class Call>
  static void Guarded(const Ref<Handler>& handler, const Contact& contact, const Call& call) {
    if (!handler || !contact.other) return;
    try {
      call(*handler);
    } catch (...) {
      ReportException(handler.Target());
    }
  }

  std::map<std::pair<int32_t, int32_t>, Pair> pairs_;
  uint32_t step_ = 0;
};

// What a collider remembers of the question whether anybody listens.
struct ListeningCache {
  uint32_t version = 0;
  bool any = false;
};

}  // namespace engine
