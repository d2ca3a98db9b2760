/*
 * Splits a line at its spaces and hands out the words in order, with next_ as the place reached.
 * Next takes a word; Numbers takes one through it and checks the values and their count, and
 * Number, Whole, Triple and Size rest on Numbers. Peek and the methods that begin with More look
 * ahead without taking anything, so a list can stop before a word that isn't a value.
 */
#pragma once
// Reads a line of words, such as "ball E4483C at 0,1,0 size 0.5". Throws std::invalid_argument with what is
// wrong.
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Text.h"

namespace Toolkit {

class Words {
 public:
  explicit Words(std::string_view text) : words_(engine::Split(std::string(text), ' ')) {
    // Two spaces in a row leave an empty word between them, which would otherwise be read as a
    // value.
    std::erase(words_, "");
  }
  bool More() const { return next_ < words_.size(); }
  // The reference stays good while this object lives unchanged, since words_ is only altered in
  // the constructor.
  const std::string& Next() {
    if (!More())
      throw std::invalid_argument(next_ ? "\"" + words_.back() + "\" needs a value" : "there is nothing");
    return words_[next_++];
  }
  std::string_view Peek() const { return More() ? words_[next_] : std::string_view(); }
  // Whether another value of the same word follows.
  bool MoreNumbers() const {
    // Tests just the part before the first comma: "1,x" passes here and throws in Numbers.
    double number;
    return More() && engine::ParseFloat(engine::Split(words_[next_], ',')[0], number);
  }

  // "100000" is a colour here and a number for MoreNumbers, so where both are allowed the caller's
  // order of asking decides.
  bool MoreColors() const {  // "E4483C"
    return More() && words_[next_].size() == 6 &&
           words_[next_].find_first_not_of("0123456789ABCDEFabcdef") == std::string::npos;
  }

  // "1,0.5,2": so many numbers, divided by commas.
  std::vector<float> Numbers(size_t least, size_t most) {
    const std::string& word = Next();
    std::vector<float> numbers;
    for (const std::string& part : engine::Split(word, ',')) {
      double number;
      if (!engine::ParseFloat(part, number)) throw std::invalid_argument("\"" + part + "\" isn't a number");
      numbers.push_back(static_cast<float>(number));
    }
    if (numbers.size() < least || numbers.size() > most)
      throw std::invalid_argument("\"" + word + "\" has the wrong count of numbers");
    return numbers;
  }
  float Number() { return Numbers(1, 1)[0]; }
  // Drops the fraction: "2.9" gives 2.
  int Whole() { return static_cast<int>(Number()); }
  engine::Vector3 Triple() {
    std::vector<float> n = Numbers(3, 3);
    return {n[0], n[1], n[2]};
  }
  // One number stands for all three.
  engine::Vector3 Size() {
    std::vector<float> n = Numbers(1, 3);
    // Numbers(1, 3) lets two through, so they are turned away here.
    if (n.size() == 2) throw std::invalid_argument("a size has one number or three");
    return n.size() == 1 ? engine::Vector3(n[0], n[0], n[0]) : engine::Vector3(n[0], n[1], n[2]);
  }
  // Stops at the first word that doesn't begin with a number; a word such as "1,2" throws.
  std::vector<engine::Vector3> Triples() {
    std::vector<engine::Vector3> all;
    while (MoreNumbers()) all.push_back(Triple());
    return all;
  }
  std::vector<float> List() {
    std::vector<float> all;
    while (MoreNumbers()) all.push_back(Number());
    return all;
  }
  engine::Color32 Color() {
    const std::string& word = Next();
    engine::Color color;
    if (!engine::ParseColor("#" + word, color))
      throw std::invalid_argument("\"" + word + "\" isn't a colour like E4483C");
    return engine::Color32(color);
  }

 private:
  std::vector<std::string> words_;
  size_t next_ = 0;
};

}  // namespace Toolkit
