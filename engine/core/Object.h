#pragma once
// The base of everything that can be referred to, and the checked reference to it.
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

class FieldVisitor;
class Object;
struct Type;

// Thrown when something is asked of a reference to nothing, or to an object that was destroyed.
class MissingReference : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// What references to one object share. `object` is null as soon as the object counts as destroyed.
struct Life {
  Object* object;
  int references = 0;
  int watchers = 1;             // know of the object, but keep nothing alive; the object itself is one
  bool freeWhenUnused = false;  // assets live as long as somebody refers to them
  Object* copy = nullptr;       // while a tree is copied: what stands for this object in the copy
};

class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  const std::string& Name() const { return name_; }
  virtual void SetName(const std::string& name) { name_ = name; }
  // Unique in this run, never zero, never used again.
  int32_t InstanceId() const { return id_; }
  bool Destroyed() const { return life_->object == nullptr; }

  // Names the stored fields and the operations that clips, buttons and messages call by name.
  // A class that overrides it calls its base first.
  virtual void Fields(FieldVisitor&) {}

  const Type& GetType() const;
  Life* GetLife() const { return life_; }

 private:
  friend class World;
  Life* life_;
  const Type* type_ = nullptr;
  std::string name_;
  int32_t id_;
};

// How many objects of all kinds exist now, for tests that look for leaks.
int LiveObjectCount();

class RefBase {
 public:
  RefBase() = default;
  explicit RefBase(Life* life) : life_(life) { Take(); }
  RefBase(const RefBase& o) : life_(o.life_) { Take(); }
  RefBase(RefBase&& o) noexcept : life_(o.life_) { o.life_ = nullptr; }
  RefBase& operator=(const RefBase& o) {
    Life* old = life_;
    life_ = o.life_;
    Take();
    if (old) Drop(old);
    return *this;
  }
  ~RefBase() {
    if (life_) Drop(life_);
  }
  bool Alive() const { return life_ && life_->object; }
  Object* Target() const { return life_ ? life_->object : nullptr; }

 protected:
  void Take() {
    if (life_) ++life_->references;
  }
  static void Drop(Life* life) {
    if (--life->references == 0) Unused(life);
  }
  static void Unused(Life* life);
  [[noreturn]] static void ThrowMissing(const std::type_info& wanted, bool destroyed);

  Life* life_ = nullptr;
};

// Knows whether an object still exists, without keeping it alive.
class Watch {
 public:
  Watch() = default;
  explicit Watch(Life* life) : life_(life) { Take(); }
  Watch(const Watch& o) : life_(o.life_) { Take(); }
  Watch& operator=(const Watch& o);
  ~Watch() { Drop(); }
  Object* Target() const { return life_ ? life_->object : nullptr; }
  bool Set() const { return life_ != nullptr; }

 private:
  friend int LiveWatchCount();
  void Take() {
    if (life_) {
      ++life_->watchers;
      ++count_;
    }
  }
  void Drop();
  Life* life_ = nullptr;
  static inline int count_ = 0;
};

// How many watch an object now. Each subscription of an object's method to an event is one.
inline int LiveWatchCount() { return Watch::count_; }

template <class T>
Life* LifeOf(T* target) {
  if (!target) return nullptr;
  if constexpr (std::is_base_of_v<Object, T>) {
    return target->GetLife();
  } else {
    Object* object = dynamic_cast<Object*>(target);
    return object ? object->GetLife() : nullptr;
  }
}

// A reference to a T (a class or an interface that an object has). It reads as none once the object is
// destroyed; using none throws MissingReference. References keep assets alive, never scene objects.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : RefBase(LifeOf(target)), target_(target) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& o) : RefBase(o), target_(o.Get()) {}

  T* Get() const { return Alive() ? target_ : nullptr; }
  T* operator->() const {
    if (!Alive()) ThrowMissing(typeid(T), life_ != nullptr);
    return target_;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return Alive(); }
  bool operator==(const Ref& o) const { return Get() == o.Get(); }
  bool operator==(const T* o) const { return Get() == o; }
  bool operator==(std::nullptr_t) const { return !Alive(); }

  // The same object seen as a U; none when it is no U.
  template <class U>
  Ref<U> As() const {
    return Ref<U>(dynamic_cast<U*>(Get()));
  }

 private:
  T* target_ = nullptr;
};

// For a catch (...) around a hook, a routine or a handler: logs what was thrown, with the object that it came
// from.
void ReportException(const Object* context) noexcept;

}  // namespace engine
