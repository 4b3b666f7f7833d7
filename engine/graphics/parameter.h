/// Name of a shader parameter, looked up once: `static const Parameter progress("_Progress");`
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class Parameter {
public:
  Parameter(std::string_view name);
  Parameter(const char* name) : Parameter(std::string_view(name)) {}
  Parameter(const std::string& name) : Parameter(std::string_view(name)) {}
  const std::string& Name() const;
  int Number() const { return number; }
  bool operator==(const Parameter&) const = default;

private:
  int number;
};

}  // namespace Engine
