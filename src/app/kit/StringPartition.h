// A slice of a text that is not copied, as a search needs for all endings of a word. The text has to outlive it.
// Places count bytes. Two slices are equal when they are the same part of equal texts, not when they read alike.
#pragma once
#include <string>
#include <string_view>

namespace app {

class StringPartition {
public:
    StringPartition() = default;
    // A negative start or length throws std::invalid_argument; what lies beyond the text is cut off.
    explicit StringPartition(std::string_view origin, int startIndex = 0);
    StringPartition(std::string_view origin, int startIndex, int partitionLength);

    int Length() const { return m_PartitionLength; }
    char operator[](int index) const { return View().at(static_cast<std::size_t>(index)); }
    auto begin() const { return m_Origin.begin() + m_StartIndex; }
    auto end() const { return begin() + m_PartitionLength; }
    bool StartsWith(const StringPartition& other) const { return View().starts_with(other.View()); }
    std::string ToString() const { return std::string(View()); }

    friend bool operator==(const StringPartition&, const StringPartition&) = default;
    std::size_t Hash() const;

private:
    std::string_view View() const { return {begin(), end()}; }

    std::string_view m_Origin;
    int m_StartIndex = 0;
    int m_PartitionLength = 0;
};

}  // namespace app
