/*
 * Builds slices whose bounds lie within their text, and hashes them by the same three parts that
 * equality compares, so equal slices hash alike.
 */
#include "app/kit/StringPartition.h"

#include <algorithm>
#include <stdexcept>

namespace app {

StringPartition::StringPartition(std::string_view origin, int startIndex)
    : StringPartition(origin, startIndex, static_cast<int>(origin.size())) {}

StringPartition::StringPartition(std::string_view origin, int startIndex, int partitionLength) : m_Origin(origin) {
    if (startIndex < 0) throw std::invalid_argument("startIndex: The value must be non negative.");
    if (partitionLength < 0) throw std::invalid_argument("partitionLength: The value must be non negative.");
    const int size = static_cast<int>(origin.size());
    m_StartIndex = std::min(startIndex, size);
    // For "abcdef", start 4 and length 10 leave 2; start 9 becomes 6 and leaves 0, never a
    // negative length.
    m_PartitionLength = std::min(partitionLength, size - m_StartIndex);
}

std::size_t StringPartition::Hash() const {
    const auto ofText = m_Origin.empty() ? 0 : std::hash<std::string_view>()(m_Origin);
    return ((ofText * 397) ^ static_cast<std::size_t>(m_PartitionLength)) * 397 ^
           static_cast<std::size_t>(m_StartIndex);
}

}  // namespace app
