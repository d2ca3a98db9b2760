#pragma once
// Delegates compare by (object, method); events raise a snapshot of them. Who is destroyed hears nothing any
// more; who wants to hear something for a while has a Listening:
//
//   void Lamp::OnEnable() { heard_.To(switch_->onPress, this, &Lamp::Toggle); }
//   void Lamp::OnDisable() { heard_.End(); }
#include <cstring>
#include <memory>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class DelegateBase {
 public:
  bool operator==(const DelegateBase& o) const {
    return target_ == o.target_ && invoker_ == o.invoker_ &&
           std::memcmp(method_, o.method_, sizeof(method_)) == 0;
  }
  // False when it holds nothing, or when the object that it calls was destroyed or has stopped listening.
  bool Callable() const { return invoker_ && !Ended(life_) && !Ended(listening_); }
  explicit operator bool() const { return Callable(); }
  Object* BoundObject() const { return life_.Target(); }

 protected:
  using AnyFunction = void (*)();
  void Bind(Life* life) { life_ = Watch(life); }
  static bool Ended(const Watch& watch) { return watch.Set() && !watch.Target(); }
  AnyFunction invoker_ = nullptr;
  void* target_ = nullptr;
  alignas(void*) char method_[2 * sizeof(void*)] = {};
  Watch life_;
  Watch listening_;
  std::shared_ptr<void> closure_;

 private:
  friend class Listening;
};

template <class Signature>
class Delegate;

template <class R, class... A>
class Delegate<R(A...)> : public DelegateBase {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}
  template <class T, class B>
  requires std::is_base_of_v<B, T> Delegate(T* target, R (B::*method)(A...)) {
    B* base = target;
    target_ = base;
    std::memcpy(method_, &method, sizeof(method));
    if constexpr (std::is_polymorphic_v<T>) Bind(LifeOf(target));
    Set([](const Delegate& d, A... a) -> R {
      R (B::*call)(A...);
      std::memcpy(&call, d.method_, sizeof(call));
      return (static_cast<B*>(d.target_)->*call)(static_cast<A>(a)...);
    });
  }
  Delegate(R (*function)(A...)) {
    if (!function) return;
    std::memcpy(method_, &function, sizeof(function));
    Set([](const Delegate& d, A... a) -> R {
      R (*call)(A...);
      std::memcpy(&call, d.method_, sizeof(call));
      return call(static_cast<A>(a)...);
    });
  }
  template <class F>
  requires(!std::is_base_of_v<DelegateBase, std::remove_cvref_t<F>> &&
           std::is_class_v<std::remove_cvref_t<F>> && std::is_invocable_r_v<R, F&, A...>)
      Delegate(F function) {
    auto stored = std::make_shared<F>(std::move(function));
    target_ = stored.get();
    closure_ = std::move(stored);
    Set([](const Delegate& d, A... a) -> R { return (*static_cast<F*>(d.target_))(static_cast<A>(a)...); });
  }
  // A lambda that is dropped with its owner.
  template <class F>
  requires std::is_class_v<F> Delegate(Object* owner, F function) : Delegate(std::move(function)) {
    Bind(owner->GetLife());
  }

  // Does nothing (and gives a default value) when it isn't callable.
  R operator()(A... a) const {
    if (!Callable()) return R();
    Delegate keep = *this;  // the call may replace this very delegate
    return reinterpret_cast<Invoker>(keep.invoker_)(keep, static_cast<A>(a)...);
  }

 private:
  using Invoker = R (*)(const Delegate&, A...);
  void Set(Invoker invoker) { invoker_ = reinterpret_cast<AnyFunction>(invoker); }
};

using Action = Delegate<void()>;

template <class... A>
class Event {
 public:
  using Handler = Delegate<void(A...)>;

  void Add(Handler handler) {
    if (!handler) return;
    Own();
    handlers_->push_back(std::move(handler));
  }
  template <class T, class B>
  void Add(T* target, void (B::*method)(A...)) {
    Add(Handler(target, method));
  }
  // Takes the last equal handler away; harmless when there is none.
  void Remove(const Handler& handler) {
    if (!handlers_) return;
    for (size_t i = handlers_->size(); i-- > 0;)
      if ((*handlers_)[i] == handler) {
        Own();
        handlers_->erase(handlers_->begin() + i);
        return;
      }
  }
  template <class T, class B>
  void Remove(T* target, void (B::*method)(A...)) {
    Remove(Handler(target, method));
  }
  void Clear() { handlers_.reset(); }
  bool Empty() const { return Count() == 0; }
  int Count() const {
    int count = 0;
    if (handlers_)
      for (const Handler& h : *handlers_) count += h.Callable();
    return count;
  }
  std::vector<Handler> Handlers() const { return handlers_ ? *handlers_ : std::vector<Handler>(); }

  // Calls those who were there when it began. What one throws is logged; the next is called.
  void operator()(A... a) const {
    std::shared_ptr<std::vector<Handler>> snapshot = handlers_;
    if (!snapshot) return;
    for (const Handler& handler : *snapshot) {
      try {
        handler(a...);
      } catch (...) {
        ReportException(handler.BoundObject());
      }
    }
  }

 private:
  // A list that is being raised is left alone; changes go to a copy. Handlers of destroyed objects fall out.
  void Own() {
    if (!handlers_) {
      handlers_ = std::make_shared<std::vector<Handler>>();
    } else {
      auto next = std::make_shared<std::vector<Handler>>();
      next->reserve(handlers_->size() + 1);
      for (const Handler& h : *handlers_)
        if (h.Callable()) next->push_back(h);
      handlers_ = std::move(next);
    }
  }
  std::shared_ptr<std::vector<Handler>> handlers_;
};

// What an object hears until End(), or until this goes. The events may be gone by then.
class Listening {
 public:
  Listening() = default;
  Listening(const Listening&) = delete;
  Listening& operator=(const Listening&) = delete;
  ~Listening() { End(); }

  template <class E, class T, class B, class... A>
  void To(E& event, T* target, void (B::*method)(A...)) {
    Delegate<void(A...)> handler(target, method);
    Begin();
    handler.listening_ = Watch(life_);
    event.Add(std::move(handler));
  }
  void End();

 private:
  void Begin();
  Life* life_ = nullptr;
};

}  // namespace engine
