// A lock between processes, on a file that is made if need be. It ends with its object or with its process, however
// that ends, so none is ever left behind. Nobody waits for it.
#pragma once
#include <string>

#include "engine/data/Files.h"

namespace engine {

class FileLock {
public:
    explicit FileLock(const std::string& path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    // Fails as InUse while anybody else holds it, alone or shared.
    FileResult Take();

private:
    std::string path;
    int file = -1;
    int openError = 0;
};

}  // namespace engine
