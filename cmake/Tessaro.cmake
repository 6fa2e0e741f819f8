# What every target shares: the compiler's settings, Qt, one set of precompiled headers,
# and three short ways to declare a component, its tests and its benchmarks.

find_package(Qt6 6.4 REQUIRED COMPONENTS Core Gui Widgets Network Svg Test)
find_package(GTest REQUIRED)
find_package(Threads REQUIRED)

find_program(CCACHE ccache)
if(CCACHE)
  # Relative paths, so that a fresh clone in another folder finds what this one compiled.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -fpch-preprocess)
if(TESSARO_SANITIZE)
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -g1)
  add_link_options(-fsanitize=address,undefined)
  # Shared components: otherwise 18 test programs hold the whole application, 300 MB each.
  set(BUILD_SHARED_LIBS ON)
  set(CMAKE_POSITION_INDEPENDENT_CODE ON)
endif()
if(TESSARO_FUZZ)
  add_compile_options(-fsanitize=fuzzer-no-link,address,undefined)
  add_link_options(-fsanitize=address,undefined)
endif()

# Linked by every component, so that all of them can use the same precompiled headers.
add_library(foundation INTERFACE)
target_include_directories(foundation INTERFACE ${CMAKE_SOURCE_DIR}/src)
target_compile_definitions(foundation INTERFACE QT_NO_KEYWORDS QT_NO_CAST_TO_ASCII)
target_link_libraries(foundation INTERFACE Qt6::Core Qt6::Gui Qt6::Widgets Qt6::Network Qt6::Svg Threads::Threads)

file(WRITE ${CMAKE_BINARY_DIR}/precompiled.cpp.in "")
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp INPUT ${CMAKE_BINARY_DIR}/precompiled.cpp.in)
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_link_libraries(precompiled PRIVATE foundation)
# Few and common ones: each makes every file slower that doesn't need it, and all of Qt costs more than it saves.
target_precompile_headers(precompiled PRIVATE
  <algorithm> <chrono> <functional> <map> <memory> <optional> <string> <unordered_map> <variant> <vector>
  <QColor> <QDebug> <QDir> <QFile> <QHash> <QImage> <QMap> <QPainter> <QPainterPath> <QPointF> <QRectF>
  <QString> <QStringList> <QTransform>)

function(_tessaro_common target)
  target_precompile_headers(${target} REUSE_FROM precompiled)
endfunction()

# tessaro_library(NAME LINKS ...): a component made of all sources of the current folder.
function(tessaro_library name)
  cmake_parse_arguments(ARG "" "" "LINKS;PRIVATE_LINKS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS *.cpp *.h)
  add_library(${name} ${sources})
  target_link_libraries(${name} PUBLIC foundation ${ARG_LINKS} PRIVATE ${ARG_PRIVATE_LINKS})
  _tessaro_common(${name})
endfunction()

# tessaro_program(NAME SOURCES ... LINKS ...): a program.
function(tessaro_program name)
  cmake_parse_arguments(ARG "" "" "SOURCES;LINKS" ${ARGN})
  add_executable(${name} ${ARG_SOURCES})
  target_link_libraries(${name} PRIVATE foundation ${ARG_LINKS})
  _tessaro_common(${name})
endfunction()

# LeakSanitizer guesses where a thread keeps the variables of libraries that were loaded late. Some addresses
# mislead it: it would crash after all tests have passed.
set(test_environment
  QT_QPA_PLATFORM=offscreen
  LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/leaks.supp:print_suppressions=0:intercept_tls_get_addr=0
  UBSAN_OPTIONS=print_stacktrace=1)

# tessaro_test(NAME LINKS ...): one test program from all sources of the current folder, run by CTest
# without a display. Link GTest::gtest_main, or tests_ui for tests that need an application object.
function(tessaro_test name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS *.cpp *.h)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE foundation ${ARG_LINKS} Qt6::Test GTest::gtest GTest::gmock)
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
  _tessaro_common(${name})
  add_test(NAME ${name} COMMAND ${name})
  set_tests_properties(${name} PROPERTIES TIMEOUT 300 ENVIRONMENT "${test_environment}")
endfunction()

# tessaro_book_test(NAME LINKS ...): a test with the sample book and the reader that opens it.
function(tessaro_book_test name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  tessaro_test(${name} LINKS ${ARG_LINKS} reader tests_book tests_ui)
  target_compile_definitions(${name} PRIVATE TESSARO_BUILD="${CMAKE_BINARY_DIR}")
  add_dependencies(${name} sample_book)
endfunction()

# tessaro_bench(NAME LINKS ...): one benchmark program from all sources of the current folder.
function(tessaro_bench name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS *.cpp *.h)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE foundation ${ARG_LINKS} benchmark::benchmark)
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/bench)
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/bench)
  _tessaro_common(${name})
endfunction()

# tessaro_fuzz(NAME SOURCES ... LINKS ...): throws damaged files at a reader, for some seconds among the
# tests. Built by clang with TESSARO_FUZZ it is a libFuzzer program for long runs.
function(tessaro_fuzz name)
  cmake_parse_arguments(ARG "" "" "SOURCES;LINKS" ${ARGN})
  add_executable(${name} ${ARG_SOURCES})
  target_link_libraries(${name} PRIVATE foundation fuzz_driver ${ARG_LINKS})
  _tessaro_common(${name})
  if(TESSARO_FUZZ)
    target_link_options(${name} PRIVATE -fsanitize=fuzzer)
    return()
  endif()
  add_test(NAME ${name} COMMAND ${name})
  set_tests_properties(${name} PROPERTIES TIMEOUT 120 ENVIRONMENT "${test_environment}")
endfunction()
