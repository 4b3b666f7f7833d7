#pragma once
#include <string>
#include <string_view>

/// The part of a text in which a 1 stands before a word for many, such as "1 days" or "1 day(s)". Empty where all fits,
/// as in "Days: 1". Throws for a language that nobody has described.
std::string UnfittingNumber(std::string_view text, std::string_view language);
