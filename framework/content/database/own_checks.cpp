#include "framework/content/database/own_checks.h"

namespace Korvastel::DB {

constinit const TextCheck* TextCheck::first = nullptr;
constinit const ObjectCheck* ObjectCheck::first = nullptr;

TextCheck::TextCheck(const char* k, Check c, const char* m) : key(k), check(c), member(m), next(std::exchange(first, this)) {}
ObjectCheck::ObjectCheck(std::function<void(Object&, const TellMistake&)> c) : check(std::move(c)), next(std::exchange(first, this)) {}

} // namespace Korvastel::DB
