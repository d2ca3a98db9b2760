#pragma once
// What the account service says about the code that it sent by e-mail.
#include <string>

#include "engine/core/Fields.h"
#include "framework/base/values/DateTimeUtil.h"

namespace MirelStore {

struct OneTimePasscodeResponseJson {
  struct FormatJson {
    bool lower = false, upper = false, number = false, special = false;
    std::string custom;  // more characters that it may have
    int length = 0, expiry_minutes = 0;
    void Fields(engine::FieldVisitor& f) {
      f("lower", lower), f("upper", upper), f("custom", custom), f("number", number), f("special", special);
      f("length", length), f("expiry_minutes", expiry_minutes);
    }
  };
  FormatJson format;
  std::string date_expiration;
  int expires_in = 0;  // seconds
  bool IsPreviousPasscodeStillValid = false;
  void Fields(engine::FieldVisitor& f) {
    f("format", format), f("date_expiration", date_expiration), f("expires_in", expires_in);
  }

  bool IsNumericOnly() const {
    return format.number && !format.lower && !format.upper && !format.special && format.custom.empty();
  }
  int64_t ExpirationDateTime() const { return MirelUtils::DateTimeUtil::ToDateTime(date_expiration); }
};

}  // namespace MirelStore
