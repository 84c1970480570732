// CMake attaches a precompiled header to a target, and a target needs at least one source file.
