# Each folder is compiled as one unit: its files share nearly all their headers and templates. So the private names of
# a folder's files must differ, and a folder that takes long to compile wants folders of its own.

# Only these run for hundreds of units in every frame, or say themselves how they are optimised. Elsewhere, inlining
# the copies and ends of records takes a third of the compiler's time and gains nothing that a player could notice.
set(busy_folders "engine|game/(battle|bosses|buildings|combat|heroes|map|monsters)|tests")
set(lightly_optimised -O1 -mllvm=-inline-threshold=15 -mllvm=-inlinehint-threshold=15)

# Where file(GLOB) begins: in a folder called "varnholt [2]" a pattern without it finds nothing.
string(REGEX REPLACE "([[*?])" "[\\1]" here "${CMAKE_SOURCE_DIR}")

# The folders at and below some, relative to the repository, that hold code.
function(code_folders result)
  set(folders)
  foreach(top ${ARGN})
    file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${here}/${top}/*.cpp)
    list(FILTER files EXCLUDE REGEX "/main\\.cpp$")
    list(TRANSFORM files REPLACE "/[^/]*$" "")
    list(APPEND folders ${files})
  endforeach()
  list(REMOVE_DUPLICATES folders)
  set(${result} ${folders} PARENT_SCOPE)
endfunction()

# What game and backend share is a unit of its own, of files from many folders.
file(STRINGS game/shared.txt shared_files)
list(TRANSFORM shared_files PREPEND game/)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS game/shared.txt)

# Where it lies tells IsHome, in engine/reflection/describe.h, which folder is being compiled.
function(unit_of folder result)
  file(GLOB files RELATIVE ${CMAKE_SOURCE_DIR} ${here}/${folder}/*.cpp)
  list(FILTER files EXCLUDE REGEX "/main\\.cpp$")
  list(REMOVE_ITEM files ${shared_files})
  if(folder STREQUAL shared)
    set(files ${shared_files})
  endif()
  list(TRANSFORM files REPLACE ".+" "#include \"\\0\"")
  list(JOIN files "\n" text)
  set(${result} ${CMAKE_BINARY_DIR}/units/${folder}/unit.cpp PARENT_SCOPE)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/units/${folder}/unit.cpp CONTENT "${text}\n")
endfunction()

# precompiled NAME HEADER [OPTION...]: whoever uses it is compiled with these options, too. A class with a FIELDS line
# becomes known where its own folder reads its header, so no folder can use one that holds such a header of its own.
function(precompiled name header)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/units/nothing.cpp CONTENT "")
  add_library(${name}_header OBJECT ${CMAKE_BINARY_DIR}/units/nothing.cpp)
  target_precompile_headers(${name}_header PRIVATE <${header}>)
  target_compile_options(${name}_header PUBLIC ${ARGN})
endfunction()

# objects NAME FROM FOLDER... [EXCEPT FOLDER...] PRECOMPILED NAME
# Object files, not archives: components are found by name, so they must be linked although nobody calls them.
function(objects name)
  cmake_parse_arguments(its "" PRECOMPILED "FROM;EXCEPT" ${ARGN})
  code_folders(folders ${its_FROM})
  foreach(other ${its_EXCEPT})
    list(FILTER folders EXCLUDE REGEX "^${other}(/|$)")
  endforeach()
  add_library(${name} OBJECT)
  use_units(${name} ${its_PRECOMPILED} ${folders})
endfunction()

# The same for game/shared.txt.
function(shared_objects name PRECOMPILED header)
  add_library(${name} OBJECT)
  use_units(${name} ${header} shared)
endfunction()

function(use_units name header)
  foreach(folder ${ARGN})
    unit_of(${folder} unit)
    target_sources(${name} PRIVATE ${unit})
    if(NOT folder MATCHES "^(${busy_folders})(/|$)")
      set_source_files_properties(${unit} PROPERTIES COMPILE_OPTIONS "${lightly_optimised}")
    endif()
  endforeach()
  target_precompile_headers(${name} REUSE_FROM ${header}_header)
  target_compile_options(${name} PRIVATE $<TARGET_PROPERTY:${header}_header,INTERFACE_COMPILE_OPTIONS>)
endfunction()

# program NAME MAIN OBJECTS...: of a function that several of them have, the first one's is linked.
function(program name main)
  string(MAKE_C_IDENTIFIER ${main} start)
  if(NOT TARGET ${start})
    add_library(${start} OBJECT ${CMAKE_SOURCE_DIR}/${main})
    target_precompile_headers(${start} REUSE_FROM engine_header)
  endif()
  add_executable(${name})
  target_link_libraries(${name} ${ARGN} ${start})
endfunction()
