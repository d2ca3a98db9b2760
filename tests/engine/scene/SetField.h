/*
 * Walks an object's Fields with a visitor that writes the value where the name and the type both
 * match. Nothing is converted: an int for a float field finds no place and fails the test.
 */
#pragma once
// Gives a stored field its value, as content does.
#include <gtest/gtest.h>

#include "engine/core/Fields.h"

template <class T>
void SetField(engine::Object& object, std::string_view name, T value) {
  struct Setter : engine::FieldVisitor {
    void Visit(const char* field, void* place, const engine::FieldType& type) override {
      // Types are compared by address, and this must come before the cast below.
      if (name != field || &type != &engine::detail::FieldTypeOf<T>()) return;
      *static_cast<T*>(place) = value;
      found = true;
    }
    std::string_view name;
    T value;
    bool found = false;
  } setter;
  setter.name = name;
  setter.value = std::move(value);
  object.Fields(setter);
  EXPECT_TRUE(setter.found) << "no field " << name << " of that type";
}
