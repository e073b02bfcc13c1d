// Tables of any bytes end, and their rows lie on lines that only go up.
#include "engine/data/TableReader.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace engine;
    for (const auto quotes : {TableReader::Quotes::Plain, TableReader::Quotes::Meant}) {
        TableReader table({reinterpret_cast<const char*>(data), size}, ',', quotes);
        for (int line = 0; table.Next(); line = table.Line())
            if (table.Line() <= line || table.Cells().empty()) __builtin_trap();
    }
    return 0;
}
