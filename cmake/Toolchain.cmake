# The compiler of every build. Where version 19 has no name of its own, the plain one is newer.
find_program(CMAKE_CXX_COMPILER NAMES clang++-19 clang++ REQUIRED)
