# The compiler of every build: clang++-19 or, on systems whose default is newer, clang++.
find_program(CMAKE_CXX_COMPILER NAMES clang++-19 clang++ REQUIRED)
