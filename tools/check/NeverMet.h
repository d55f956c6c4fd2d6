#pragma once

#include <string>
#include <vector>

namespace content {

// Names what the client reads and nobody who plays can ever meet: tables without rows, fields that no row
// fills and no answer of the server has, members of enumerations that neither names. What is so for a reason
// stands in Reasons.h. The folder holds src, server and content.
std::vector<std::string> FindNeverMet(const std::string& project);
// The parts of the server's answers that the client reads and the server has.
std::vector<std::string> FindAnswers(const std::string& project);

}  // namespace content
